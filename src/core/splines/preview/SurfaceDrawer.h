#pragma once
#include "core/splines/ISurface.h"

namespace Quovell::SurfaceDrawer {

// Draws a spline or a ribbon as lines, for this frame only. The SplineEditorDefinition or RibbonEditorDefinition
// decides which lines to draw at which distance from the camera.
void Draw(const ISurface& surface, bool isSelected = false);

}
