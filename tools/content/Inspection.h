#pragma once
#include "content/BundlePlan.h"
#include "content/Item.h"

namespace content {

// Reports names that are used twice. Also reports items that only some of a bundle's language variants have.
void CheckNames(const BundlePlan& plan, Stock& stock);

// Loads all items without mistakes into the current World, as the game would. This checks them against the descriptions
// of their classes. Then runs the registered checks, and checks which bundles refer to which. Sets Item::needs.
void Inspect(BundlePlan& plan, Stock& stock);

}
