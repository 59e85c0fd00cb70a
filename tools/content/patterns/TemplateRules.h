#pragma once
#include "content/patterns/TemplateMap.h"

// What the track needs of gameplay templates in order to lay them. Each breach is told at its line of the map.
namespace content::TemplateRules {

void Validate(const TemplateMap& map, Loader& loader);
// Names are unique, and at every difficulty there is a straight without gaps and an end with springs.
void ValidateTogether(std::span<const TemplateMap> maps, const Authored& source, Loader& loader);

}
