#pragma once

class ZoltSplineTracker;

// How the runner comes back: in place, after a blow that has not killed him, or after a death, on the middle lane.
void RespawnInPlace(ZoltSplineTracker& runner, bool usedPowerUp, bool clearTrack);
void Resurrect(ZoltSplineTracker& runner, bool freeRevive);
// Destroys the hazards around him.
void ClearTrackForRespawn(ZoltSplineTracker& runner);
