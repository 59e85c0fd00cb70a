#pragma once
#include "engine/base/Result.h"
#include <string_view>

namespace engine {

// Shows one thing of the content alone, for whoever is making it. A scene is loaded as it is. A template or a mesh gets
// the camera and light that it lacks, a screen or a piece of one a UI camera; a sound is played.
Result<> Preview(std::string_view name);

}
