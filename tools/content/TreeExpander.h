#pragma once
#include "content/Item.h"

namespace content {

// Works out `like`, `change` and `rect` in all templates and scenes of the stock, and leaves their data in the form
// that ContentLoader reads.
void ExpandTrees(Stock& stock);

}
