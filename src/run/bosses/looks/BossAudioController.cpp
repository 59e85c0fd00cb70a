#include "run/bosses/looks/BossAudioController.h"
#include "common/audio/Audio.h"
#include "common/bundles/AssetManager.h"
#include "run/bosses/Boss.h"
#include "run/content/BossContentManager.h"

REGISTER_TYPE(BossAudioController);

void BossAudioController::OnEnable() {
    const Ref<Boss> boss = GetObject().Find<Boss>();
    if (!boss) return;
    m_bundleName = BossContentManager::GetAudioBundleName(boss->ReferenceName());
    if (!m_bundleName.empty()) StartRoutine(LoadVoice());
}

// Loads all voice clips at once, so that none has to be loaded during the fight.
Routine BossAudioController::LoadVoice() {
    AssetManager::Instance()->LoadBundle(m_bundleName);
    co_await Until([this] { return AssetManager::Instance()->IsBundleLoaded(m_bundleName); });
    for (LocalisedAudioClip* line :
         {&m_mineTransitionSFX, &m_flyOffSFX, &m_hitCharacterSFX, &m_qteStartSFX, &m_qteHit1SFX, &m_qteHit2SFX,
          &m_qteHit3SFX, &m_qteBossDefeatedVO, &m_qteBossEscape1VO, &m_qteBossEscape2VO})
        line->GetAudioClip(m_bundleName);
}

void BossAudioController::Say(LocalisedAudioClip& line) {
    if (!m_bundleName.empty() && AssetManager::Instance()->IsBundleLoaded(m_bundleName))
        PlayAsLoudAsVoice(line.GetAudioClip(m_bundleName));
}

void BossAudioController::PlayAsLoudAsVoice(Ref<SoundClip> clip) const {
    if (clip) Audio::PlayClipOverrideVolumeModifier(clip, /*loop=*/false, m_voiceOverVolumeMutliplier);
}

void BossAudioController::PlayFiringSFX() const {
    const BossBattleSystem::Phase* phase = BossBattleSystem::CurrentPhase();
    Audio::PlayClip(phase && phase->HasMissiles() ? m_rocketFiringSFX : m_mineFiringSFX, /*loop=*/false);
}

void BossAudioController::PlayQTEHitSFX(int attackIndex) {
    PlayAsLoudAsVoice(m_qteHitDamage);
    Say(attackIndex == 0 ? m_qteHit1SFX : attackIndex == 1 ? m_qteHit2SFX : m_qteHit3SFX);
}

void BossAudioController::PlayQTEDefeatedSFX() {
    Say(m_qteBossDefeatedVO);
    if (m_qteBossDefeatSFX) Audio::PlayClip(m_qteBossDefeatSFX, /*loop=*/false);
}
