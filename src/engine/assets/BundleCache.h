#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleVersion.h"
#include <optional>

// Keeps downloaded bundles below the data folder, by the file name of their address and their version.
namespace engine::BundleCache {

// With 0 seconds, all but the loaded ones. Neither harms a loaded bundle.
Result<> DropUnusedFor(double seconds);
Result<> DropAll();

// For BundleRequest.
std::string FileOf(std::string_view address, BundleVersion version);
// None if it is not there or damaged.
std::optional<std::string> Read(const std::string& file);
// Both spare the file while the bundle is loaded. The second renews its time.
void Write(const std::string& file, std::string bytes, Ref<AssetBundle> bundle);
void NoteUse(const std::string& file, Ref<AssetBundle> bundle);

}
