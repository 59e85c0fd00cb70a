#pragma once
#include "content/Recipe.h"
#include <map>

namespace content {

// The named colours of content/palette.yaml.
class Palette {
public:
    void Load(const Authored& colours, Loader& loader);

    // Writes "#RRGGBB" for each "$name", and "#RRGGBBAA" for each "$name/0.5". Other dollar signs stay. A name that is
    // not known is a mistake where it begins a YAML value, and anywhere in a picture.
    std::string InValue(std::string_view value, const std::string& where, Loader& loader) const;
    std::string InPicture(std::string_view svg, std::string_view path, Loader& loader) const;

private:
    // Answers with the new text, and calls `unknown` with each name that it lacks and its offset.
    template <class Unknown> std::string Replace(std::string_view text, const Unknown& unknown) const;
    void TellUnknown(std::string_view name, std::string where, Loader& loader) const;

    std::map<std::string, std::string, std::less<>> m_colours;
};

}
