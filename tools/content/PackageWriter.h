#pragma once
#include "content/BundlePlan.h"
#include "content/Item.h"

namespace content {

struct OutputFolders {
    explicit OutputFolders(std::string packageFolder);

    std::string package;
    std::string release; // files for the game's server: external bundles and their catalogue
    std::string cache;
};

// Writes the package, the bundles, their two catalogues and the plain files. Skips files that have not changed. Deletes
// files that an earlier build wrote and that are no longer needed. A write error is added to the mistakes in `stock`.
void WritePackage(BundlePlan& plan, Stock& stock, const Authored& settings, const OutputFolders& folders);

}
