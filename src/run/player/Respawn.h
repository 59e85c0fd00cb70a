#pragma once

class ZoltSplineTracker;

// How the runner comes back.
//
// After a blow that has not killed him, or a boost or head start: where he is, or on the ground beyond a gap.
void RespawnInPlace(ZoltSplineTracker& runner, bool usedPowerUp, bool clearTrack);
// After a death: on the middle lane.
void Resurrect(ZoltSplineTracker& runner, bool freeRevive);
// Destroys the hazards around him.
void ClearTrackForRespawn(ZoltSplineTracker& runner);
