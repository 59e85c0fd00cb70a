#pragma once
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Image.h"
#include "run/powerups/Boosters.h"

// The HUD's panel of active boosters. The icon of a booster lights up when the booster adds points to the score. Hidden
// during close-ups of a boss.
class HudContent_BoostersKanvu : public Component {
public:
    void InitialiseDisplay();
    void ShowBoosters(bool skipAnimation);
    void HideBoosters();
    Ref<Sprite> GetSpriteForBooster(PowerUpType type) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void PlayAudio(PowerUpType type) const;
    void Event_OnNewGameStarted();
    void Event_OnHudVisible(bool visible);
    void Event_OnBossBattlePhaseStart(int phase);
    void Event_OnBoosterActivated(PowerUpType type);

    std::array<Ref<Sprite>, Boosters::NumberOfBoosters>
        m_boosterIcons;               // order: enemy combo, ring streak, spring, golden enemy, score
    Ref<Animator> m_boostersAnimator; // animates the panel; must have a trigger named "show"
    std::array<Ref<Image>, Boosters::BoostersSlots> m_boosterImages;
    std::array<Ref<Animator>, Boosters::BoostersSlots> m_boosterAnimations; // must have a trigger named "highlight"
    Ref<SoundClip> m_enemyComboAudio, m_ringStreakAudio;

    int m_activeCount = 0;
    bool m_visible = false, m_hudShown = false, m_bossIntro = false;

    DESCRIBE(HudContent_BoostersKanvu, Component, m_boosterIcons, m_boostersAnimator, m_boosterImages,
             m_boosterAnimations, m_enemyComboAudio, m_ringStreakAudio)
};
