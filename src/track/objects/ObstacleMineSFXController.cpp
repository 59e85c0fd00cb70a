/*
 * Plays the bomb clip on request, and stays silent without one.
 */
#include "track/objects/ObstacleMineSFXController.h"
#include "presentation/audio/Audio.h"

REGISTER_TYPE(ObstacleMineSFXController);

void ObstacleMineSFXController::PlayBomb() const {
    if (m_bombAudioClip) Audio::PlayClip(m_bombAudioClip, false);
}
