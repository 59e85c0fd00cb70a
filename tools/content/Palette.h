#pragma once
#include "content/Recipe.h"
#include <map>

namespace content {

// The named colours of content/palette.yaml.
class Palette {
public:
    void Load(const Authored& colours, Loader& loader);

    // Replaces the names of colours: "$sand" becomes "#RRGGBB", and "$sand/0.5" becomes "#RRGGBB80". If the value
    // starts with an unknown name, reports a mistake. An unknown name elsewhere in the value is kept as text.
    std::string InValue(std::string_view value, const std::string& where, Loader& loader) const;
    // Replaces the names of colours in an SVG file. Reports a mistake for each unknown name.
    std::string InPicture(std::string_view svg, std::string_view path, Loader& loader) const;

private:
    // Returns the text with all known colour names, such as "$sand", replaced by their colours. Calls `unknown` with
    // each unknown name and its offset.
    template <class Unknown> std::string Replace(std::string_view text, const Unknown& unknown) const;
    void TellUnknown(std::string_view name, std::string where, Loader& loader) const;

    std::map<std::string, std::string, std::less<>> m_colours;
};

}
