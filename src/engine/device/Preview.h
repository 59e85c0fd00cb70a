#pragma once
#include "engine/base/Result.h"
#include <string_view>

namespace engine {

// Shows a single scene, template, mesh or sound, for the people who make the content. For a template or mesh, adds a
// camera and a light if it needs them.
Result<> Preview(std::string_view name);

}
