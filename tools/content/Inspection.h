#pragma once
#include "content/BundlePlan.h"
#include "content/Item.h"

namespace content {

// Names that occur twice, and language variants that lack something.
void CheckNames(const BundlePlan& plan, Stock& stock);

// Loads all sound items into the present world just as the game would, which checks them against the descriptions of
// their classes. Then come the registered checks and the rules on what may refer to what. It notes what each item
// needs.
void Inspect(BundlePlan& plan, Stock& stock);

}
