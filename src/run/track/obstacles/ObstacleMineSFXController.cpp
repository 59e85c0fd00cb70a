/*
 * Plays the mine's explosion clip, or nothing if none is set.
 */
#include "run/track/obstacles/ObstacleMineSFXController.h"
#include "common/audio/Audio.h"

REGISTER_TYPE(ObstacleMineSFXController);

void ObstacleMineSFXController::PlayBomb() const {
    if (m_bombAudioClip) Audio::PlayClip(m_bombAudioClip, false);
}
