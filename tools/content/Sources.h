#pragma once
#include "content/BundlePlan.h"
#include "content/ContentFolder.h"
#include "content/Item.h"
#include "content/RecipeCache.h"

namespace content {

inline constexpr std::string_view settingsFile = "settings.yaml";

// Reads every file of the content, runs the recipes, and puts what they make into the stock. Trees stay as written.
void MakeSources(const ContentFolder& folder, RecipeCache& cache, BundlePlan& plan, Stock& stock);

}
