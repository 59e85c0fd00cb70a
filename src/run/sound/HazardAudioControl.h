#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// Holds the sound of a wall that breaks. One for the whole game; lives in the game scene.
class HazardAudioControl : public Component {
public:
    static Ref<HazardAudioControl> Singleton() { return s_singleton; }
    static void PlayWallDeathSfx();

protected:
    void OnStart() override { s_singleton = this; }

private:
    static inline Ref<HazardAudioControl> s_singleton;

    Ref<SoundClip> m_onDeathAudioClip;

    DESCRIBE(HazardAudioControl, Component, m_onDeathAudioClip)
};
