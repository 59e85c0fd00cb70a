#include "engine/ui/UiComponent.h"

namespace engine {

REGISTER_TYPE(UiComponent);

}
