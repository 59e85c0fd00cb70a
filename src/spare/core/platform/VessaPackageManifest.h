#pragma once
#include <map>
#include <string>

namespace Quovell {

class JSONHashtable;

struct VessaPackageAuthor {
    static VessaPackageAuthor From(const JSONHashtable& json);

    std::string name, author, url;
};

// Describes a package of code. Fields that are missing from its JSON stay empty.
struct VessaPackageManifest {
    static VessaPackageManifest From(const JSONHashtable& json);

    std::string name, version, displayName, description;
    std::string vessa; // the lowest engine version that the package supports
    VessaPackageAuthor author;
    std::map<std::string, std::string> dependencies; // versions by package name
};

}
