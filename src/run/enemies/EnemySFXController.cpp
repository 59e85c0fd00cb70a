#include "run/enemies/EnemySFXController.h"
#include "characters/AudioContentManager.h"
#include "player/ZoltSplineTracker.h"
#include "presentation/audio/Audio.h"
#include "run/enemies/Enemy.h"

REGISTER_TYPE(EnemySFXController);

void EnemySFXController::OnZoltKill(ZoltSplineTracker&) { Audio::PlayClip(m_zoltDeathAudioClip, false, 1); }

void EnemySFXController::OnDeath(ZoltSplineTracker&, bool /*fromRespawn*/) {
    if (m_goldenDeathAudioClip && GetObject().Get<Enemy>().Golden()) {
        Audio::PlayClip(m_goldenDeathAudioClip, false, 1);
    } else if (m_deathAudioClip) {
        const Ref<SoundClip> ofSet =
            AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_enemy_kill);
        Audio::PlayClip(ofSet ? ofSet : m_deathAudioClip, false, 1);
    }
}
