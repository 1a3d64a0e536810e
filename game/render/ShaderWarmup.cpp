#include "game/render/ShaderWarmup.h"

#include "engine/core/Time.h"
#include "engine/graphics/ImmediateDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"

namespace game {

namespace {

// A shader is compiled by its first draw.
void DrawOnce(const std::shared_ptr<RenderTexture>& target, const std::shared_ptr<Shader>& shader, const std::string& keyword) {
    Material material(shader);
    if (!keyword.empty()) material.SetKeyword(keyword, true);
    ImmediateDrawing drawing(target);
    drawing.Discard();
    drawing.DrawTriangle(material, {0, 0, 0}, {0, 1, 0}, {1, 1, 0});
    drawing.Flush();
}

}  // namespace

Routine ShaderWarmup::Warm(std::shared_ptr<ShaderWarmup> list) {
    constexpr double Slice = 0.005;  // seconds

    if (!list || list->ShaderInfos.empty()) co_return;
    std::shared_ptr<RenderTexture> target = RenderTexture::Make(8, 8);
    if (!target) co_return;
    double start = Time::RealNow();
    for (const ShaderInfo& info : list->ShaderInfos) {
        if (!info.Shader) continue;
        std::vector<std::string> keywords = info.Keywords;
        keywords.insert(keywords.begin(), "");
        for (const std::string& keyword : keywords) {
            DrawOnce(target, info.Shader, keyword);
            if (Time::RealNow() - start < Slice) continue;
            co_await NextFrame();
            start = Time::RealNow();
        }
    }
}

}  // namespace game
