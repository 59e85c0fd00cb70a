/*
 * Copies a package description from parsed JSON into plain structs, and reads the nested author
 * and dependencies only if they are present.
 */
#include "spare/core/platform/VessaPackageManifest.h"
#include "core/json/JSONHashtable.h"

namespace Quovell {

VessaPackageAuthor VessaPackageAuthor::From(const JSONHashtable& json) {
    return {json.GetString("name"), json.GetString("author"), json.GetString("url")};
}

VessaPackageManifest VessaPackageManifest::From(const JSONHashtable& json) {
    // The values are assigned by position, so their order must match the fields in the struct. All
    // are strings, so the compiler wouldn't notice a swap.
    VessaPackageManifest manifest{json.GetString("name"), json.GetString("version"), json.GetString("displayName"),
                                  json.GetString("description"), json.GetString("vessa")};
    if (const JSONHashtable* author = json.GetObject("author")) manifest.author = VessaPackageAuthor::From(*author);
    if (const JSONHashtable* needed = json.GetObject("dependencies"))
        for (const auto& [package, version] : *needed) manifest.dependencies[package] = needed->GetString(package);
    return manifest;
}

}
