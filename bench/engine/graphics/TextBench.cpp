/*
 * Measures two costs of text: laying out a sentence at a width of 600, and adding glyphs to the
 * atlas from a Latin and a Japanese font. The fonts are read from the system's folder, and a
 * missing one throws.
 */
#include <benchmark/benchmark.h>

#include <stdexcept>

#include "engine/graphics/TextLayout.h"
#include "engine/platform/Application.h"

using namespace engine;

namespace {

std::shared_ptr<Font> ReadFont(const std::string& file) {
    std::string bytes;
    if (!ReadFile("/usr/share/fonts/" + file, bytes)) throw std::runtime_error("missing font: run tools/setup");
    auto font = std::make_shared<Font>();
    font->face = std::make_shared<FontFace>(bytes);
    return font;
}

void LayOutLabel(benchmark::State& state) {
    TextStyle style{.font = ReadFont("truetype/manrope/Manrope-Bold.ttf"), .width = 600};
    TextLayout text;
    for (auto _ : state) text.Set(style, "Run 800 metres without touching the ground more than twenty times");
}
BENCHMARK(LayOutLabel);

// What the first sight of a character costs.
void DrawNewGlyph(benchmark::State& state, const char* file, char32_t first) {
    auto font = ReadFont(file);
    // Goes round 50 neighbouring characters: from 'A' that is up to 'r', then 'A' again.
    uint32_t next = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            GlyphAtlas::Add(font->face->Shaper(), font->face->GlyphOf(first + next++ % 50), font->face->UnitsPerSize()));
}
// A fixed count bounds what goes into the atlas, however fast the machine is.
BENCHMARK_CAPTURE(DrawNewGlyph, latin, "truetype/manrope/Manrope-Bold.ttf", U'A')->Iterations(500);
BENCHMARK_CAPTURE(DrawNewGlyph, japanese, "opentype/noto/NotoSansCJK-Bold.ttc", U'風')->Iterations(500);

}  // namespace
