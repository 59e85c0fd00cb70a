#pragma once
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The binary format of a bundle: an identifying text, the format's version, the bundle's name, then its entries. Texts
// and lists begin with their length, a 32-bit number.
namespace engine {

// An asset, template, scene or note in a bundle. The string_views point into the bundle's bytes, which must stay in
// memory.
struct BundleEntry {
    // A Part belongs to an asset with the same path, for example a sprite to its atlas. A Note is data for the engine,
    // such as the list of all bundles.
    enum class Kind : std::uint8_t { Asset, Part, Template, Scene, Note };

    Kind kind = Kind::Asset;
    std::string_view path;      // relative to content/, in lower case
    std::string_view name;      // keeps its capital letters, unlike `path`
    std::string_view className; // class of the asset, if `kind` is Asset or Part; else empty
    std::string_view body;      // encoded content: fields, or a tree of objects as described at ContentLoader
};

struct BundleContents {
    std::string_view name;
    std::vector<BundleEntry> entries;
    std::size_t nodes = 0; // number of texts, lists and maps in the content of all entries
};

std::string EncodeBundle(const BundleContents& contents);
// Fails if any part of the bundle is malformed, even inside an entry. The result points into `bytes`.
Result<BundleContents> DecodeBundle(std::string_view bytes);

// Whether encoded content stores the "file:line" at which each value was written. Released bundles don't store it, so
// they stay the same when a line moves within its content file.
enum class Places : bool { Drop, Keep };
std::string EncodeAuthored(const Authored& data, Places places = Places::Drop);
Result<Authored> DecodeAuthored(std::string_view bytes);
Authored DecodeBody(std::string_view body); // `body` must come from an entry that DecodeBundle has checked

}
