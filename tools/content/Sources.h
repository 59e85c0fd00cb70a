#pragma once
#include "content/BundlePlan.h"
#include "content/ContentFolder.h"
#include "content/Item.h"
#include "content/RecipeCache.h"

namespace content {

inline constexpr std::string_view settingsFile = "settings.yaml";

// Reads all content files, runs the recipes, and puts the results into the stock. Templates and scenes stay as written:
// ExpandTrees continues from there.
void MakeSources(const ContentFolder& folder, RecipeCache& cache, BundlePlan& plan, Stock& stock);

}
