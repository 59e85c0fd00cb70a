#include "run/hud/rings/HudContent_RingBanking.h"
#include "common/audio/Audio.h"
#include "common/audio/Pitches.h"
#include "common/events/EventDispatch.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossPhases.h"
#include "run/hud/inventory/PermanentInventoryController.h"
#include "run/hud/rings/TemporaryInventoryController.h"

REGISTER_TYPE(HudContent_RingBanking);

namespace {

constexpr InventoryType goldRings = InventoryType::GoldRings;

Ref<PermanentInventoryController> TopBar() { return PermanentInventoryController::Instance(); }

}

void HudContent_RingBanking::OnStart() {
    using Self = HudContent_RingBanking;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameHudShown", &Self::Event_OnNewGameHudShown);
    listen("OnBankingStarted", &Self::Event_OnBankingStarted);
    listen("PermanentInventoryParticleReachedTarget", &Self::Event_PermanentInventoryParticleReachedTarget);
    listen("OnBossBattlePhaseStart", &Self::Event_OnBossBattlePhaseStart);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("RunCancelled", &Self::Event_RunCancelled);
    listen("OnGameFinished", &Self::Event_OnGameFinished);
}

void HudContent_RingBanking::Event_OnBankingStarted() {
    Stop();
    StartRoutine(ShowBanking());
}

// Shows how the held rings are banked. Must start before the rings are banked, to read how many the runner holds.
Routine HudContent_RingBanking::ShowBanking() {
    m_heldRingsBeforeBank = RingStorage::HeldRings();
    m_currentMultiplier = RingStorage::NextBankingMultiplier();
    if (TopBar()) TopBar()->PrepareForRewardParticles(goldRings);

    const bool hasRings = m_heldRingsBeforeBank > 0;
    if (hasRings) m_temporaryInventory->OverrideAmount(m_heldRingsBeforeBank);
    else Action_HideTemporaryInventory();
    m_multiplierText->SetText(fmt::format("x{}", m_currentMultiplier));
    co_await Seconds(m_delayBeforeBanking);
    if (!hasRings || !m_animation->Play(m_currentMultiplier > 1 ? "bank" : "bankNoMultiplier")) EndBankingInSeconds(0);
}

void HudContent_RingBanking::Action_MultiplyRings() { m_temporaryInventory->OverrideAmount(BankedRings()); }

void HudContent_RingBanking::Action_HideTemporaryInventory() { m_temporaryInventory->Hide(/*animate=*/true); }

void HudContent_RingBanking::Action_IntroGoldRingCounter() {
    if (TopBar()) TopBar()->ShowCounterForRewardParticles(goldRings);
}

void HudContent_RingBanking::Action_SpawnRings() {
    m_awaitsRings = TopBar() && TopBar()->SpawnRewardParticles(goldRings, m_spawnSource, BankedRings());
    if (!m_awaitsRings) EndBankingInSeconds(m_delayAfterParticlesSeconds);
    StartRoutine(CountAloud(BankedRings()));
}

// Plays rising notes while rings fly. The more rings, the more notes.
Routine HudContent_RingBanking::CountAloud(int rings) {
    constexpr int mostNotes = 11, ringsPerNote = 4;
    constexpr float pause = 0.085f;
    const int notes = std::min(2 + rings / ringsPerNote, mostNotes);
    for (int note = 0; note < notes; ++note) {
        Audio::PlayClip(m_audioRing, /*loop=*/false, PitchOfStep(note), 1);
        co_await Seconds(pause);
    }
}

void HudContent_RingBanking::Event_PermanentInventoryParticleReachedTarget(InventoryType type, RewardParticleType,
                                                                           float duration) {
    if (type == goldRings && std::exchange(m_awaitsRings, false))
        EndBankingInSeconds(m_delayAfterParticlesSeconds + duration);
}

void HudContent_RingBanking::EndBankingInSeconds(float seconds) {
    StartRoutine(CallAfter(Seconds(seconds), [this] { EndBanking(); }));
}

void HudContent_RingBanking::EndBanking() {
    EventDispatch::GenerateEvent("OnBankingFinished");
    if (TopBar()) TopBar()->HideCounterForRewardParticles(goldRings);
    m_temporaryInventory->DisableAmountOverride();
}

void HudContent_RingBanking::Stop() {
    StopRoutines();
    m_awaitsRings = false;
    m_animation->Play("rest");
    m_animation->Sample();
}

// Shows the counter of held rings, except in the tutorial.
void HudContent_RingBanking::Event_OnNewGameHudShown() {
    Stop();
    m_temporaryInventory->ResetPosition();
    if (FTUEManager::IsTrackTutorialComplete()) m_temporaryInventory->Show(/*animate=*/false);
    else m_temporaryInventory->Hide(/*animate=*/false);
}

void HudContent_RingBanking::Event_OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Vulnerable)) m_temporaryInventory->Hide(/*animate=*/false);
}

// Hides flying rings during a pause. They stop by themselves, but would be visible on top of the pause page.
void HudContent_RingBanking::Event_PauseGameState(bool paused) {
    if (RewardParticleSystem::IsNull()) return;
    if (paused) RewardParticleSystem::Instance()->Hide();
    else RewardParticleSystem::Instance()->Show();
}

void HudContent_RingBanking::Event_RunCancelled() {
    Stop();
    if (RewardParticleSystem::NotNull()) RewardParticleSystem::Instance()->DespawnAllParticles();
    Event_PauseGameState(false);
}
