#include "engine/ui/text/Font.h"
#include "engine/assets/Package.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/io/Folders.h"
#include "engine/ui/text/FontFile.h"
#include <algorithm>
#include <set>

namespace engine {

REGISTER_TYPE(Font);

namespace {

struct Fonts {
    std::optional<Ref<Font>> usual;
    std::string language;
    int revision = 0;
    std::set<char32_t> missing;
};

// Loads only the font. Package::Load() would also open all bundles that other assets of the package need.
Ref<Font> PackagedFont() {
    const Result<Ref<AssetBundle>> package = Package::Open();
    if (!package) LogError("{}", package.error());
    const BundleEntry* entry = package ? (*package)->FindEntry(BundleEntry::Kind::Asset, "game_font") : nullptr;
    if (package && !entry) LogError("The package has no game_font");
    return entry ? (*package)->Load(*entry).As<Font>() : nullptr;
}

}

Ref<Font> Font::Default() {
    std::optional<Ref<Font>>& usual = Shared<Fonts>().usual;
    if (!usual) usual = PackagedFont();
    return *usual;
}

void Font::SetDefault(Ref<Font> font) {
    Shared<Fonts>().usual = font;
    ++Shared<Fonts>().revision;
}

void Font::SetLanguage(std::string_view language) {
    Fonts& fonts = Shared<Fonts>();
    if (std::exchange(fonts.language, language) != language) ++fonts.revision;
}

const std::string& Font::Language() { return Shared<Fonts>().language; }

int Font::Revision() { return Shared<Fonts>().revision; }

void Font::AddFace(Face face) {
    m_faces.push_back(std::move(face));
    ++Shared<Fonts>().revision;
}

std::optional<float> Font::Advance(char32_t character, float size, FontStyle style) {
    std::optional<Source> source = Search(character);
    if (!source) return {};
    if (HasFlag(style, FontStyle::Bold)) source->thicken += boldThickening;
    const float advance = source->file->Advance(character);
    return advance > 0 ? (advance * source->scale + source->Widening()) * size : 0;
}

Font::Source Font::SourceOf(char32_t character) {
    if (const std::optional<Source> source = Search(character)) return *source;
    if (Shared<Fonts>().missing.insert(character).second)
        LogWarning("The font {} has no character U+{:04X}", Name(), std::uint32_t(character));
    return m_faces.empty() ? Source() : Open(0);
}

std::optional<Font::Source> Font::Search(char32_t character) {
    for (const bool ofThisLanguage : {true, false})
        for (std::size_t i = 0; i < m_faces.size(); ++i) {
            const std::vector<std::string>& languages = m_faces[i].languages;
            if (ofThisLanguage != (languages.empty() || std::ranges::count(languages, Language()) > 0)) continue;
            if (const Source source = Open(i); source.file && source.file->Has(character)) return source;
        }
    return {};
}

Font::Source Font::Open(std::size_t index) {
    const Face& face = m_faces[index];
    m_files.resize(m_faces.size());
    if (!m_files[index])
        m_files[index] = FontFile::Open(face.file.starts_with('/') ? face.file : Folders::Package() + "/" + face.file);
    return {*m_files[index], face.thicken, face.scale};
}

}
