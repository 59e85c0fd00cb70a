#pragma once
#include "engine/assets/AssetBundle.h"

// Bundles from the network. Anybody may have made them, so they are tried before they are used.
namespace engine::Downloads {

// Loads all that is in it, and refuses the whole bundle if it takes too much memory, uses anything that is not
// DOWNLOADABLE, or was in use when the game crashed again and again.
Result<Ref<AssetBundle>> Open(std::string bytes);

// Whether it keeps within the bounds for downloads, with all that is loaded so far. Pictures are not unpacked yet.
Result<> CheckMemory(const AssetBundle& bundle);

}
