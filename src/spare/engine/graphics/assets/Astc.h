#pragma once
#include "engine/graphics/assets/Picture.h"

namespace engine {

// Unpacks a picture that is compressed as ASTC: blocks of 16 bytes for 12 x 12 pixels each, in rows from the bottom and
// without a header. A block that breaks the format's rules, or holds colours of a high dynamic range, is magenta.
Result<Picture> DecodeAstc12x12(int width, int height, std::string_view bytes);

}
