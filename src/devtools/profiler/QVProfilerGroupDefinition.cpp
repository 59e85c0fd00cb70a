#include "devtools/profiler/QVProfilerGroupDefinition.h"

namespace Quovell {

REGISTER_TYPE(QVProfilerGroupDefinition);

}
