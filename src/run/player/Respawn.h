#pragma once

class ZoltSplineTracker;

// Lets the runner continue, for example after a hit that a shield has absorbed. Above a gap, moves the runner to the
// end of the gap.
void RespawnInPlace(ZoltSplineTracker& runner, bool usedPowerUp, bool clearTrack);
// Revives the runner on the middle lane after a death.
void Resurrect(ZoltSplineTracker& runner, bool freeRevive);
// Destroys the hazards around the runner, except enemies that leap out of gaps.
void ClearTrackForRespawn(ZoltSplineTracker& runner);
