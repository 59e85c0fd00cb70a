#include "engine/graphics/Picture.h"
#include "fuzz/Fuzz.h"

FUZZ_TARGET(picture) { (void)engine::Picture::Decode(input); }
