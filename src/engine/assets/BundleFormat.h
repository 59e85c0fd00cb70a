#pragma once
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The bytes of a bundle: a mark, the format's number, the bundle's name, then its entries. Numbers have 32 bits and a
// text follows its length.
namespace engine {

// One thing in a bundle. Its texts lie in bytes that somebody else keeps.
struct BundleEntry {
    // A part is an asset at the path of another entry. A note is data for the engine itself.
    enum class Kind : std::uint8_t { Asset, Part, Template, Scene, Note };

    Kind kind = Kind::Asset;
    std::string_view path;      // from content/, in lower case
    std::string_view name;      // in its own spelling
    std::string_view className; // of an asset or part
    std::string_view body;      // encoded authored data: fields, or a tree as ContentLoader describes it
};

struct BundleContents {
    std::string_view name;
    std::vector<BundleEntry> entries;
    std::size_t nodes = 0; // of authored data, in all bodies together
};

std::string EncodeBundle(const BundleContents& contents);
// Checks every length, those inside the bodies too, and counts the nodes. The answer points into the bytes.
Result<BundleContents> DecodeBundle(std::string_view bytes);

// Whether "file:line" is kept. Bundles that ship drop it, so that a moved line makes no new version.
enum class Places : bool { Drop, Keep };
std::string EncodeAuthored(const Authored& data, Places places = Places::Drop);
Result<Authored> DecodeAuthored(std::string_view bytes);
Authored DecodeBody(std::string_view body); // of an entry, which DecodeBundle has checked

}
