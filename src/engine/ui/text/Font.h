#pragma once
#include "engine/base/Asset.h"
#include <optional>

namespace engine {

class FontFile;

FLAG_ENUMERATION(FontStyle, Normal = 0, Bold = 1, Italic = 2)

// A list of font files, called faces. Each character comes from the first face that has it.
class Font final : public Asset {
public:
    struct Face {
        std::string file;  // in the package, or an absolute path
        float thicken = 0; // how much strokes grow on each side, as a fraction of the font size
        float scale = 1;
        // The languages for which this font file is tried first. If the list is empty, the file is tried first for
        // every language. Needed because Chinese and Japanese draw the same character differently.
        std::vector<std::string> languages;

        DESCRIBE(Face, void, file, thicken, scale, languages)
    };
    // An open font file, with the settings of its Face.
    struct Source {
        bool operator==(const Source&) const = default;
        // Returns the extra distance between thickened letters, as a fraction of the font size. Each letter grows by
        // twice `thicken`, but the distance by less, so that joined letters still touch.
        float Widening() const { return thicken * 1.2f; }

        FontFile* file = nullptr; // stays open as long as the World exists
        float thicken = 0, scale = 1;
    };

    // Returns the font for texts that have none of their own: "game_font" from the package, unless SetDefault() was
    // called.
    static Ref<Font> Default();
    static void SetDefault(Ref<Font> font);
    // Sets the language by its name, such as "Japanese". All texts are rendered again, because the language decides
    // which font files are tried first.
    static void SetLanguage(std::string_view language);
    static const std::string& Language();
    // Returns a number that changes when texts must be shaped again: after a change of the default font, the language
    // or the faces of any font.
    static int Revision();

    void AddFace(Face face);
    // Returns the distance from this character to the next one, in the units of `size`. Returns nullopt if no face has
    // the character.
    std::optional<float> Advance(char32_t character, float size, FontStyle style = FontStyle::Normal);
    // Returns the font file that has this character, or else the first file, which draws a box instead. Source::file is
    // null if the font file can't be opened.
    Source SourceOf(char32_t character);

private:
    std::optional<Source> Search(char32_t character);
    Source Open(std::size_t face);

    std::vector<Face> m_faces;
    std::vector<std::optional<FontFile*>> m_files; // one for each face; nullopt until Open() has tried to open the file

    DESCRIBE(Font, Asset, m_faces)
};

// Added to Face::thicken for bold text.
inline constexpr float boldThickening = 0.014f;

}
