#include "presentation/audio/HazardAudioControl.h"
#include "presentation/audio/Audio.h"

REGISTER_TYPE(HazardAudioControl);

void HazardAudioControl::PlayWallDeathSfx() {
    if (s_singleton) Audio::PlayClip(s_singleton->m_onDeathAudioClip, false);
}
