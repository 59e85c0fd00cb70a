#pragma once

// Hides or shows the track and everything on it, in the main camera's image and in the reflection on the water.
void HideTrack(bool hide);
