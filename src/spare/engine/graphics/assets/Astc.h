#pragma once
#include "engine/graphics/assets/Picture.h"

namespace engine {

// Decodes an ASTC picture with blocks of 12 x 12 pixels, in rows from the bottom, without a file header. Invalid blocks
// and blocks with HDR colours become magenta.
Result<Picture> DecodeAstc12x12(int width, int height, std::string_view bytes);

}
