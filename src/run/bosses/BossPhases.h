#pragma once
#include "run/bosses/BossBattleSystem.h"

using BossPhaseType = BossBattleSystem::Phase::Types;

// Returns true if the phase has one of these types. `index` is the argument of the event "OnBossBattlePhaseStart".
inline bool IsBossPhase(int index, std::same_as<BossPhaseType> auto... types) {
    const auto* phase = BossBattleSystem::GetPhase(index);
    return phase && ((phase->type == types) || ...);
}
