#pragma once
#include <map>
#include <string>

namespace Quovell {

class JSONHashtable;

struct VessaPackageAuthor {
    static VessaPackageAuthor From(const JSONHashtable& json);

    std::string name, author, url;
};

// What a package of code says about itself. What its JSON leaves out stays empty.
struct VessaPackageManifest {
    static VessaPackageManifest From(const JSONHashtable& json);

    std::string name, version, displayName, description;
    std::string vessa; // the lowest version of the engine that it supports
    VessaPackageAuthor author;
    std::map<std::string, std::string> dependencies; // versions by package name
};

}
