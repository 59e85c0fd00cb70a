#include "run/enemies/EnemySFXController.h"
#include "common/audio/Audio.h"
#include "run/content/AudioContentManager.h"
#include "run/enemies/Enemy.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(EnemySFXController);

void EnemySFXController::OnZoltKill(ZoltSplineTracker&) { Audio::PlayClip(m_zoltDeathAudioClip, false, 1); }

void EnemySFXController::OnDeath(ZoltSplineTracker&, bool /*fromRespawn*/) {
    if (m_goldenDeathAudioClip && GetObject().Get<Enemy>().Golden()) {
        Audio::PlayClip(m_goldenDeathAudioClip, false, 1);
    } else if (m_deathAudioClip) {
        // m_deathAudioClip only tells that this enemy has a sound. Which clip plays depends on the content set.
        Audio::PlayClip(AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_enemy_kill),
                        false, 1);
    }
}
