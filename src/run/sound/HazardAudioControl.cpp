#include "run/sound/HazardAudioControl.h"
#include "common/audio/Audio.h"

REGISTER_TYPE(HazardAudioControl);

void HazardAudioControl::PlayWallDeathSfx() {
    if (s_instance) Audio::PlayClip(s_instance->m_onDeathAudioClip, false);
}
