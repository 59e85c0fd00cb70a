#pragma once
#include "engine/assets/AssetBundle.h"

// Opens bundles from the network. Anybody may have made these bundles, so they are checked before use.
namespace engine::Downloads {

// Opens a downloaded bundle and loads everything in it. Fails if the bundle takes too much memory or uses
// classes or functions that are forbidden in downloads.
Result<Ref<AssetBundle>> Open(std::string bytes);

// Fails if the bundle takes more memory than the limit for downloaded bundles. Counts only the pictures that are
// already loaded.
Result<> CheckMemory(const AssetBundle& bundle);

}
