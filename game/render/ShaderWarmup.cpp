/*
 * Draws one triangle into a tiny texture for each shader and each of its keywords, spread over as
 * many frames as the time slice demands.
 */
#include "game/render/ShaderWarmup.h"

#include "engine/core/Time.h"
#include "engine/graphics/ImmediateDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/StringSplitTools.h"

namespace game {

// The list is taken by value because the coroutine outlives the call: a reference could dangle
// after the first wait.
Routine ShaderWarmup::Warmup(std::vector<ShaderInfo> infos) {
    constexpr double Slice = 0.005;  // seconds

    if (infos.empty()) co_return;
    double start = Time::RealNow();
    std::shared_ptr<RenderTexture> texture = RenderTexture::Make(8, 8);
    if (!texture) co_return;
    for (const ShaderInfo& info : infos) {
        // Round 0 draws without a keyword, hence `<=`: two keywords make three draws.
        for (size_t i = 0; i <= info.Keywords.size(); i++) {
            // Looked at before each draw, so a single slow one can overrun the slice; the next
            // then waits for a new frame.
            if (Time::RealNow() - start >= Slice) {
                co_await NextFrame();
                start = Time::RealNow();
            }
            std::optional<std::string_view> keyword;
            if (i > 0) keyword = info.Keywords[i - 1];
            // A new material each time, so that the keywords of earlier rounds don't add up.
            std::shared_ptr<Material> material = ResLoadBase::InstantiateMaterial(info.Shader);
            if (keyword) material->SetKeyword(*keyword, true);
            WarmupDraw(texture, *material, keyword);
        }
    }
}

void ShaderWarmup::WarmupDraw(const std::shared_ptr<RenderTexture>& texture, Material& material,
                              std::optional<std::string_view> keyword) {
    if (!material.GetShader()) return;
    DebugLog::Log("ShaderWarmup", DebugLevel::DLevel2, "WarmupShader {} keyword {}", material.GetShader()->name,
                  StringSplitTools::QuoteOrNull(keyword));
    ImmediateDrawing drawing(texture);
    drawing.Discard();
    drawing.DrawTriangle(material, {0, 0, 0}, {0, 1, 0}, {1, 1, 0});
    drawing.Flush();
}

}  // namespace game
