#pragma once
#include "content/meshes/ModelPart.h"

namespace content {

// A zone's looks for the four walls, as they are written under `walls:`. Each wall comes for one lane and for three.
struct WallSkins {
    struct Skin {
        ModelPart lane;                // what stands in each lane
        std::optional<ModelPart> post; // at the right end, and mirrored at the left
        DESCRIBE(Skin, void, lane, post)
    };

    // The templates that all skins build on, which are also the walls of a zone without any.
    static constexpr std::array<std::string_view, 8> plainWalls{"short_wall",    "short_wall_wide", "med_wall",
                                                                "med_wall_wide", "tall_wall",       "tall_wall_wide",
                                                                "solid_wall",    "solid_wall_wide"};
    // "beach_walls" and "tall_wall" give "tall_wall_beach_walls": the statistics know walls by how their names begin.
    static std::string TemplateName(std::string_view skins, std::string_view plainWall) {
        return fmt::format("{}_{}", plainWall, skins);
    }

    Skin hurdle, bar, gate, block;
    DESCRIBE(WallSkins, void, hurdle, bar, gate, block)
};

}
