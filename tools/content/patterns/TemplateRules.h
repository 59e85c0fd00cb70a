#pragma once
#include "content/patterns/TemplateMap.h"

// Rules that gameplay templates must follow, or the TrackGenerator can't use them. Mistakes are reported at the line of
// the map.
namespace content::TemplateRules {

void Validate(const TemplateMap& map, Loader& loader);
// Checks that names are unique. Each difficulty needs a Standard and an EndTrackSpring template without gaps.
void ValidateTogether(std::span<const TemplateMap> maps, const Authored& source, Loader& loader);

}
