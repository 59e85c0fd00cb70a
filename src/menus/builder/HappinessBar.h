#pragma once

#include <string>
#include <vector>

#include "core/systems/MonoSingleton.h"
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Image;
class Rectangle;
class SoundClip;
class Sprite;
class Text;
}
class CharacterRewardIcon;
class QVPop;
class Reward;
class RewardIcon;
enum class RewardParticleType : int;

// Shows how happy the builder's zone is, and the rewards that are still to come. It trails the true happiness until the
// hearts of a build have landed, then counts up and claims each reward that it passes. On the builder page; there is no
// instance before that page has first shown it.
class HappinessBar : public MonoSingleton<HappinessBar> {
public:
    static constexpr float CardScale = 0.9f;

    bool Animating() const { return bool(m_countUp); }
    // Places in the world.
    Vector3 GetBarFillEdge() const { return PointOnBar(progressFillAmount); }
    Vector3 GetBarTarget() const { return PointOnBar(0); }

    void UpdateHappinessBar(bool resetRewards);
    Routine ActivateDimmer();
    void Trigger_ClaimReward() { m_dimmerColour.a = 0; }

    // What the widgets show
    float progressFillAmount = 0;
    std::string m_happinessProgress;

protected:
    void OnCreate() override;
    void OnStart() override { Initialise(); }
    void OnEnable() override;

private:
    void Initialise();
    void InitialiseParticleSystem();
    Vector3 PointOnBar(float share) const;
    void AimHearts(RewardParticleType hearts, float /*duration*/);
    void ShowHappiness(int happiness);
    void UpdateBarIcons(bool resetRewards);
    void ShowFinalReward();
    void ParticleCallback(RewardParticleType type, float duration);
    Routine CountUpHappinessBar(int startHappiness, int endHappiness, float duration);
    void CheckAndClaimRewardForHappiness(int happiness);

    void Event_ReceivingHappinessBarReward(const Reward& reward);
    void Event_ReceivingHappinessBarCharacterReward();
    void Event_ResetTrackState();

    // Authored
    Ref<QVPop> m_pop;
    Ref<Rectangle> m_heartRect, m_happinessBarRect;
    Ref<RewardIcon> m_prizeTemplate;
    Ref<CharacterRewardIcon> m_characterReward;
    Ref<Text> m_ringsInsteadOfCards; // shows where the player has no use for the cards
    Ref<Text> m_tooltipPercentage;
    std::vector<Ref<Sprite>> m_prizeIcons; // by Reward::Prize
    float m_timeBetweenAudioTicks = 0.083f;
    Ref<SoundClip> m_audioTick, m_barPopAudio;
    Ref<Object> m_claimableArea;
    Ref<Image> m_dimmer;
    Curve m_dimmerOpacity = Curve::Ease(0, 0, 1, 0.25f);
    float m_dimmerDimDuration = 1;
    Colour m_dimmerColour{0, 0, 0, 0};

    std::vector<Ref<RewardIcon>> m_rewards; // for the longest ladder of all zones
    VisualContentLoader m_visualContentLoader;
    Ref<Running> m_countUp;
    int m_oldHappinessCount = 0; // where the next count starts
    bool m_happinessBarInited = false;

    DESCRIBE(HappinessBar, MonoSingleton<HappinessBar>, m_pop, m_heartRect, m_happinessBarRect, m_prizeTemplate,
             m_characterReward, m_ringsInsteadOfCards, m_tooltipPercentage, m_prizeIcons, m_timeBetweenAudioTicks,
             m_audioTick, m_barPopAudio, m_claimableArea, m_dimmer, m_dimmerOpacity, m_dimmerDimDuration,
             m_dimmerColour, progressFillAmount, m_happinessProgress, Trigger_ClaimReward)
};
