#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "engine/sound/SoundClip.h"

// Plays the sound of a breaking wall. Lives in the game scene.
class HazardAudioControl : public Component, public HasInstance<HazardAudioControl> {
public:
    static Ref<HazardAudioControl> Singleton() { return s_instance; }
    static void PlayWallDeathSfx();

protected:
    void OnStart() override { s_instance = this; }

private:
    Ref<SoundClip> m_onDeathAudioClip;

    DESCRIBE(HazardAudioControl, Component, m_onDeathAudioClip)
};
