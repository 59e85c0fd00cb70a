#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleVersion.h"
#include <optional>

// Keeps downloaded bundles as files. A bundle is found by its file name and version, even if it moves to another
// server.
namespace engine::BundleCache {

// Deletes the files that were last used at least this many seconds ago. Keeps the files of bundles that are loaded now.
Result<> DropUnusedFor(double seconds);
// Deletes all files in the cache. Bundles that are already loaded stay usable.
Result<> DropAll();

std::string FileOf(std::string_view address, BundleVersion version);
// Returns the bytes of the bundle, or nothing if the file is missing or damaged.
std::optional<std::string> Read(const std::string& file);
// DropUnusedFor doesn't delete the file as long as `bundle` is loaded.
void Write(const std::string& file, std::string bytes, Ref<AssetBundle> bundle);
// Marks a file as used now. DropUnusedFor doesn't delete the file as long as `bundle` is loaded.
void NoteUse(const std::string& file, Ref<AssetBundle> bundle);

}
