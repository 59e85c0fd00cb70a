#pragma once
#include "run/bosses/BossBattleSystem.h"

using BossPhaseType = BossBattleSystem::Phase::Types;

// Whether the phase that "OnBossBattlePhaseStart" names is of one of these types.
inline bool IsBossPhase(int index, std::same_as<BossPhaseType> auto... types) {
    const auto* phase = BossBattleSystem::GetPhase(index);
    return phase && ((phase->type == types) || ...);
}
