#include "engine/graphics/Shader.h"

#include <charconv>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/graphics/Program.h"

namespace engine {

namespace {

// Takes the place of sources that fail and of shaders above the detail limit, so it has to compile
// by itself with the prelude and needs no keywords.
constexpr std::string_view PlainSource = R"glsl(
uniform vec4 _Color = vec4(1.0);
#ifdef VERTEX
out vec4 paint;
void main() {
    paint = color * _Color;
    gl_Position = ToScreen(Bend(ToWorld(position)));
}
#else
in vec4 paint;
out vec4 result;
void main() { result = paint; }
#endif
)glsl";

// Its place in the list of words, as the value of an enumeration in the same order.
template <class E>
E Choose(std::string_view word, std::initializer_list<std::string_view> words) {
    // The words must stand in the order of the enumeration: "premultiplied" is at place 2 and
    // becomes Blend::Premultiplied. An empty word is unknown as well and throws.
    auto place = std::ranges::find(words, word);
    if (place == words.end()) throw std::runtime_error(fmt::format("unknown word \"{}\" in a #pragma", word));
    return static_cast<E>(place - words.begin());
}

}  // namespace

Shader::Shader(std::string text, std::string_view file) : source(std::move(text)), file(file) {
    // A search in the text, so a "Bend(" in a comment or an unused branch counts too.
    bends = source.find("Bend(") != source.npos;
    bool hasDepth = false;
    for (std::string_view line : Split(source, '\n')) {
        line = Trim(line);
        if (!line.starts_with("#pragma ")) continue;
        hasDepth |= line.starts_with("#pragma depth ");
        ReadPragma(Trim(line.substr(8)));
    }
    // Decided after the loop, as the blend line may come behind others. A depth line that was
    // given stays, even "on" for a see-through shader.
    if (!hasDepth && IsSeeThrough()) depth = Depth::Test;
    // 0 means that no queue was given; ReadPragma refuses numbers below 1, so the two can't be
    // confused.
    if (!queue) queue = IsSeeThrough() ? 3000 : 2000;
}

// Stands here because the header only declares Program, and freeing the programs needs the whole
// class.
Shader::~Shader() = default;

Shader& Shader::Plain() {
    static auto* plain = new Shader(std::string(PlainSource), "plain shader");  // never freed: it may be asked for at the end
    return *plain;
}

void Shader::ReadPragma(std::string_view line) {
    size_t space = line.find(' ');
    std::string_view subject = line.substr(0, space), rest = space == line.npos ? "" : Trim(line.substr(space));
    if (subject == "blend") {
        blend = Choose<Blend>(rest, {"off", "alpha", "premultiplied", "add"});
    } else if (subject == "cull") {
        cull = Choose<Cull>(rest, {"back", "front", "off"});
    } else if (subject == "depth") {
        depth = Choose<Depth>(rest, {"on", "test", "off"});
    } else if (subject == "queue" || subject == "detail") {
        int& number = subject == "queue" ? queue : detail;
        auto [end, fault] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        if (fault != std::errc() || number < 1) throw std::runtime_error(fmt::format("\"{}\" is no {} number", rest, subject));
    } else if (subject == "keywords") {
        for (std::string_view keyword : Split(rest, ' '))
            if (!keyword.empty()) keywords.emplace_back(keyword);
        // ProgramFor keeps the keywords that are on as bits of a uint32_t. Several keywords lines
        // add up, so the whole list is checked.
        if (keywords.size() > 32) throw std::runtime_error("more than 32 keywords");
    }
}

Program& Shader::ProgramFor(const ShaderValues& material) {
    if (detail > detailLimit) return Plain().ProgramFor(material);
    // Bit i stands for keyword i: with three keywords, the first and third on give 1 + 4 = 5.
    // Keywords that the shader doesn't list change nothing and cause no further program.
    uint32_t on = 0;
    for (size_t i = 0; i < keywords.size(); i++)
        if (material.HasKeyword(keywords[i]) || ShaderValues::Global().HasKeyword(keywords[i])) on |= 1u << i;
    for (auto& [keys, program] : programs)
        if (keys == on) return *program;

    std::string defines;
    for (size_t i = 0; i < keywords.size(); i++)
        if (on >> i & 1) defines += fmt::format("#define {}\n", keywords[i].Name());
    auto program = std::make_unique<Program>(source, defines, file.empty() ? name : file);
    // The plain program is stored under the same keywords, so a failing source is compiled and
    // logged once for this set and not at every draw.
    if (!program->IsValid()) program = std::make_unique<Program>(PlainSource, "", "plain shader");
    // The vector may move its entries when it grows, but the programs are allocated on their own,
    // so references given out earlier stay good.
    return *programs.emplace_back(on, std::move(program)).second;
}

}  // namespace engine
