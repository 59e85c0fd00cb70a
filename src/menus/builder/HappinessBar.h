#pragma once

#include "core/systems/MonoSingleton.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include <string>
#include <vector>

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

// Shows the happiness of the builder's zone. Counts up after each new building, and claims each reward that it reaches.
// Has no instance until the builder page is first shown.
class HappinessBar : public MonoSingleton<HappinessBar> {
public:
    static constexpr float CardScale = 0.9f;

    bool Animating() const { return bool(m_countUp); }
    // World position of the end of the filled part.
    Vector3 GetBarFillEdge() const { return PointOnBar(progressFillAmount); }
    Vector3 GetBarTarget() const { return PointOnBar(0); }

    void UpdateHappinessBar(bool resetRewards);
    Routine ActivateDimmer();
    void Trigger_ClaimReward() { m_dimmerColour.a = 0; }

    // Bindings in the content files can read these.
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

    Ref<QVPop> m_pop;
    Ref<Rectangle> m_heartRect, m_happinessBarRect;
    Ref<RewardIcon> m_prizeTemplate;
    Ref<CharacterRewardIcon> m_characterReward;
    Ref<Text> m_tooltipPercentage;
    std::vector<Ref<Sprite>> m_prizeIcons; // indexed by Reward::Prize
    float m_timeBetweenAudioTicks = 0.083f;
    Ref<SoundClip> m_audioTick, m_barPopAudio;
    Ref<Object> m_claimableArea;
    Ref<Image> m_dimmer;
    Curve m_dimmerOpacity = Curve::Ease(0, 0, 1, 0.25f);
    float m_dimmerDimDuration = 1;
    Colour m_dimmerColour{0, 0, 0, 0};

    std::vector<Ref<RewardIcon>> m_rewards; // enough icons for the zone with the most rewards
    VisualContentLoader m_visualContentLoader;
    Ref<Running> m_countUp;
    int m_oldHappinessCount = 0; // the next count-up starts from this value
    bool m_happinessBarInited = false;

    DESCRIBE(HappinessBar, MonoSingleton<HappinessBar>, m_pop, m_heartRect, m_happinessBarRect, m_prizeTemplate,
             m_characterReward, m_tooltipPercentage, m_prizeIcons, m_timeBetweenAudioTicks, m_audioTick, m_barPopAudio,
             m_claimableArea, m_dimmer, m_dimmerOpacity, m_dimmerDimDuration, m_dimmerColour, progressFillAmount,
             m_happinessProgress, Trigger_ClaimReward)
};
