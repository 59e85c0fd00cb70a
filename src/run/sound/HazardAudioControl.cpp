#include "run/sound/HazardAudioControl.h"
#include "common/audio/Audio.h"

REGISTER_TYPE(HazardAudioControl);

void HazardAudioControl::PlayWallDeathSfx() {
    if (s_singleton) Audio::PlayClip(s_singleton->m_onDeathAudioClip, false);
}
