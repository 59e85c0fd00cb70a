/*
 * Reads alignments and paddings from the short forms used in content data.
 */
#include "engine/ui/Align.h"

namespace engine {

void LoadAuthored(Align& align, const Authored& data, Loader& loader) {
    Authored joined = data;
    // Only the copy loses its spaces, so that "top left" matches TopLeft; the fallback gets the
    // original data.
    std::erase(joined.text, ' ');
    if (const auto named = ParseEnumeration<Align>(joined.text, Enumeration::Match::IgnoringCase)) align = *named;
    else loader.LoadPlainly(align, data);
}

void LoadAuthored(Padding& padding, const Authored& data, Loader& loader) {
    if (data.IsMap()) return loader.LoadPlainly(padding, data);
    std::vector<float> sides;
    if (data.IsList()) loader.Load(sides, data);
    else loader.Load(sides.emplace_back(), data);
    const std::size_t count = sides.size();
    if (count != 1 && count != 2 && count != 4) return loader.Mistake(data, "a padding has one, two or four numbers");
    // The remainder repeats short lists: [4, 8] gives 4, 8, 4, 8, and a single 5 fills all sides.
    padding = {sides[0], sides[1 % count], sides[2 % count], sides[3 % count]};
}

}
