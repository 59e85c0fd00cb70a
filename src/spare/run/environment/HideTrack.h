#pragma once

// Takes the track, with all that stands on it, out of the main camera's picture and the water's reflection, or puts it
// back in.
void HideTrack(bool hide);
