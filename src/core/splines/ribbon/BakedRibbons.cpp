/*
 * Registers both baked ribbon types, whose behaviour comes from the BakedRibbon template.
 */
#include "core/splines/ribbon/BakedRibbons.h"

namespace Quovell {

REGISTER_TYPE(InertRibbon);
REGISTER_TYPE(SegmentedRibbon);

}
