#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// Chooses the next boss and loads it.
// Stand-in: there is none to load.
class BossState {
public:
    static Routine LoadBoss() { co_return; }
    static Ref<SoundClip> GetMusic() { return {}; }
};
