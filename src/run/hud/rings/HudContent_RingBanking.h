#pragma once
#include "run/hud/inventory/InventoryType.h"

namespace engine {
class ClipPlayer;
class Text;
}
class TemporaryInventoryController;
enum class RewardParticleType : int;

// Shows how a spring banks the held rings: their number is multiplied, and then they fly to the counter in the top bar.
// Animation clips call the functions Action_...
class HudContent_RingBanking : public Component {
public:
    void Action_MultiplyRings();
    void Action_HideTemporaryInventory();
    void Action_IntroGoldRingCounter();
    void Action_SpawnRings();

protected:
    void OnStart() override;

private:
    int BankedRings() const { return TruncateToInt(double(m_heldRingsBeforeBank) * m_currentMultiplier); }
    Routine ShowBanking();
    void EndBankingInSeconds(float seconds);
    Routine CountAloud(int rings);
    void EndBanking();
    void Stop();

    void Event_OnNewGameHudShown();
    void Event_OnBankingStarted();
    void Event_PermanentInventoryParticleReachedTarget(InventoryType type, RewardParticleType, float duration);
    void Event_OnBossBattlePhaseStart(int phase);
    void Event_PauseGameState(bool paused);
    void Event_RunCancelled();
    void Event_OnGameFinished() { Event_PauseGameState(false); }

    Ref<TemporaryInventoryController> m_temporaryInventory;
    Ref<ClipPlayer> m_animation; // needs the animation clips "bank", "bankNoMultiplier" and "rest"
    Ref<Object> m_spawnSource;
    Ref<Text> m_multiplierText;
    float m_delayBeforeBanking = 2, m_delayAfterParticlesSeconds = 0.5f;
    Ref<SoundClip> m_audioRing;

    int m_heldRingsBeforeBank = 0, m_currentMultiplier = 0;
    bool m_awaitsRings = false;

    DESCRIBE(HudContent_RingBanking, Component, m_temporaryInventory, m_animation, m_spawnSource, m_multiplierText,
             m_delayBeforeBanking, m_delayAfterParticlesSeconds, m_audioRing, Action_MultiplyRings,
             Action_HideTemporaryInventory, Action_IntroGoldRingCounter, Action_SpawnRings)
};
