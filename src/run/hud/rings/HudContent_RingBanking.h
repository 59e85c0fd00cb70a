#pragma once
#include "common/ui/widgets/AnimatedCounter.h"
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Text.h"

// Banks the held rings at a spring, and shows it: they are multiplied and fly to the counter of the banked ones. The
// events of its clips carry this on, and the runner hangs in the air until "OnBankingFinished". Lives on the HUD.
// Stand-in: the counter of banked rings is its own, not one of the top bar's.
class HudContent_RingBanking : public Component {
public:
    void StartBankingFlow();
    void Cancel();

    void Action_MultiplyRings();
    void Action_SpawnRings() { StartRoutine(DeliverRings()); }

protected:
    void OnStart() override;

private:
    Routine DeliverRings();
    Routine EndBankingInSeconds(float seconds);

    // Authored
    Ref<ClipPlayer> m_animation; // clips "bank" and "bankNoMultiplier"
    Ref<Object> m_panel, m_spawnSource, m_bankedIcon;
    Ref<Text> m_amountText, m_multiplierText;
    Ref<AnimatedCounter> m_bankedCounter;
    float m_delayWithoutRings = 0.8f, m_delayAfterParticlesSeconds = 0.5f;

    DESCRIBE(HudContent_RingBanking, Component, m_animation, m_panel, m_spawnSource, m_bankedIcon, m_amountText,
             m_multiplierText, m_bankedCounter, m_delayWithoutRings, m_delayAfterParticlesSeconds, Action_MultiplyRings,
             Action_SpawnRings)
};
