#pragma once
#include "core/splines/ISurface.h"

namespace Quovell::SurfaceDrawer {

// Draws a spline or a ribbon as lines, for this frame, as its editor definition says for the camera's distance.
void Draw(const ISurface& surface, bool isSelected = false);

}
