#pragma once
#include "content/meshes/ModelPart.h"

namespace content {

// A zone's own look for the four kinds of walls, as it is written under `walls:`. Each kind gets a template for one
// lane and one for all three lanes.
struct WallSkins {
    struct Skin {
        ModelPart lane;                // the model in each lane
        std::optional<ModelPart> post; // at the right end; mirrored at the left end
        DESCRIBE(Skin, void, lane, post)
    };

    // The templates on which all skins are based. Zones without skins use them directly.
    static constexpr std::array<std::string_view, 8> plainWalls{"short_wall",    "short_wall_wide", "med_wall",
                                                                "med_wall_wide", "tall_wall",       "tall_wall_wide",
                                                                "solid_wall",    "solid_wall_wide"};
    // Returns "tall_wall_beach_walls" for "beach_walls" and "tall_wall". The name of the plain wall must come first,
    // because statistics recognise walls by the start of their names.
    static std::string TemplateName(std::string_view skins, std::string_view plainWall) {
        return fmt::format("{}_{}", plainWall, skins);
    }

    Skin hurdle, bar, gate, block;
    DESCRIBE(WallSkins, void, hurdle, bar, gate, block)
};

}
