#pragma once
#include "content/BundlePlan.h"
#include "content/Item.h"

namespace content {

// Where a build puts its results.
struct OutputFolders {
    explicit OutputFolders(std::string packageFolder);

    std::string package;
    std::string release; // what the game's server offers: external bundles and their catalogue
    std::string cache;
};

// Writes the package, the bundles with their two catalogues, and the plain files. A file that has not changed is left
// alone, and those that an earlier build wrote and this one does not are deleted. Failures become mistakes.
void WritePackage(BundlePlan& plan, Stock& stock, const Authored& settings, const OutputFolders& folders);

}
