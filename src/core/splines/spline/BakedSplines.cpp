#include "core/splines/spline/BakedSplines.h"

namespace Quovell {

REGISTER_TYPE(InertSpline);
REGISTER_TYPE(SegmentedSpline);

}
