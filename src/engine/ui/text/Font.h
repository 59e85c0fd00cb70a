#pragma once
#include "engine/base/Asset.h"
#include <optional>

namespace engine {

class FontFile;

FLAG_ENUMERATION(FontStyle, Normal = 0, Bold = 1, Italic = 2)

// A list of type faces. Each character comes from the first that has it, and a face is opened only when the search
// reaches it.
class Font final : public Asset {
public:
    struct Face {
        std::string file;  // in the package, or a full path
        float thicken = 0; // strokes grow by this share of the size on each side, with round corners
        float scale = 1;
        // In these languages it is tried in its place in the list, in others only after all the rest: Chinese and
        // Japanese draw the same character differently.
        std::vector<std::string> languages;

        DESCRIBE(Face, void, file, thicken, scale, languages)
    };
    // A face with its open file.
    struct Source {
        bool operator==(const Source&) const = default;
        // What thick glyphs add to their advance: less than they grow, so that joined letters stay joined.
        float Widening() const { return thicken * 1.2f; }

        FontFile* file = nullptr; // stays open as long as the world
        float thicken = 0, scale = 1;
    };

    // That of texts without a font of their own: the packaged "game_font", unless another was set.
    static Ref<Font> Default();
    static void SetDefault(Ref<Font> font);
    // By the name that faces use, such as "Japanese". All texts follow.
    static void SetLanguage(std::string_view language);
    static const std::string& Language();
    // Counts the changes of these two.
    static int Revision();

    void AddFace(Face face);
    // How far a character moves the pen, in units; none for one that no face has.
    std::optional<float> Advance(char32_t character, float size, FontStyle style = FontStyle::Normal);
    // For a character that no face has: the first face, whose box stands in. Without a file if none can be opened.
    Source SourceOf(char32_t character);

private:
    std::optional<Source> Search(char32_t character);
    Source Open(std::size_t face);

    std::vector<Face> m_faces;
    std::vector<std::optional<FontFile*>> m_files; // of the faces that were tried

    DESCRIBE(Font, Asset, m_faces)
};

// What a bold style adds to the thickening of a face.
inline constexpr float boldThickening = 0.014f;

}
