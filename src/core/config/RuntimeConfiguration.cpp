/*
 * Registers the asset classes that hold and select a variant's settings.
 */
#include "core/config/RuntimeConfiguration.h"

namespace Quovell {

REGISTER_TYPE(RuntimeConfiguration);
REGISTER_TYPE(SingleScriptableObject);
REGISTER_TYPE(ActiveRuntimeConfiguration);

}
