#pragma once
#include "content/Item.h"

namespace content {

// Applies `like`, `change` and `rect` in all templates and scenes of the stock. Their data then has the form that
// ContentLoader reads.
void ExpandTrees(Stock& stock);

}
