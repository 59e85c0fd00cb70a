/*
 * Picks the outcome by precedence: ghosted beats a boost, a boost beats rings, and rings decide
 * between stumbling and m_death.
 */
#include "run/track/obstacles/RingLossResolver.h"
#include "run/player/Zolt.h"

void RingLossResolver::ProcessMotionState(const MotionState&, bool heldRings, bool ghosted) {
    if (ghosted) SetResolution(ResolutionType::Nothing);
    else if (Zolt::IsBoosting()) SetResolution(ResolutionType::EnemyDeath);
    else SetResolution(heldRings ? ResolutionType::ZoltStumble : m_death);
}
