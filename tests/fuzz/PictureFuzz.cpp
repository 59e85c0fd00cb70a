/*
 * Feeds raw input to the picture and ASTC decoders and drops the results.
 */
#include "engine/graphics/assets/Picture.h"
#include "fuzz/Fuzz.h"
#include "spare/engine/graphics/assets/Astc.h"

FUZZ_TARGET(picture) { (void)engine::Picture::Decode(input); }

// An ASTC block has 16 bytes: 40 bytes give 2 blocks and a width of 19.
FUZZ_TARGET(astc) { (void)engine::DecodeAstc12x12(int(input.size() / 16) * 12 - 5, 9, input); }
