#pragma once
#include "progress/levels/LevelUpData.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class SoundClip;
class Text;
}
class ConvertDigitsToImages;

// Celebrates a new level, and shows its prize or the zone that it unlocks. If the player gains several levels at once,
// the dialog opens once for each level.
class Dialog_LevelUp : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Level Up Dialog";

    using LevelUpData = XpSystem::LevelUpData;

    void Action_ContinuePressed();

protected:
    void OnCreate() override;
    void BeforeShow(const std::any&) override;
    void AfterShow(const std::any&) override;
    void AfterHide() override;

private:
    void OnLevelUp(const std::vector<LevelUpData>& levelUps);
    static Routine ShowRewardDialogWhenAllowed(int count);
    static bool CanShowDialog();

    bool IsZoneUnlock() const { return m_shown.zone != TrackZone::Invalid; }
    void ShowZone();
    void ShowPrize();
    Routine AnimateLevel();
    void PoseDigits(float shake, float scale) const;
    void MoveToReveal();

    Ref<QVPop> m_QvPopper;
    Ref<Object> m_defaultRewardGroup, m_zoneRewardGroup;
    Ref<Text> m_rewardType, m_rewardText, m_buttonText; // m_rewardType shows the name of the unlocked zone
    Ref<Image> m_zoneIcon, m_animalIcon, m_rewardIcon;
    Ref<ConvertDigitsToImages> m_currentLevel;
    // The old level number shakes for m_animationDelay seconds. Then it shrinks and the new number grows, each for
    // m_animationSpeed seconds.
    float m_animationDelay = 0.75f, m_animationSpeed = 0.5f;
    Curve m_shakeIntensityCurve;
    std::vector<Ref<SoundClip>> m_startAudioClips, m_swapAudioClips;
    CallbackList<> m_onAnimationStarted, m_onLevelSwapped;

    std::vector<LevelUpData> m_queuedLevelUps;
    LevelUpData m_shown;
    Vector3 m_originalLevelScale{1};
    // True if the player's new level unlocks a zone, but the player hasn't finished the builder's tutorial yet. The
    // dialog then doesn't lead to the page that reveals the zone.
    bool m_preBuilderFTUEUnlock = false;
    bool m_leaving = false;

    DESCRIBE(Dialog_LevelUp, DialogRoot, m_QvPopper, m_defaultRewardGroup, m_zoneRewardGroup, m_rewardType,
             m_rewardText, m_buttonText, m_zoneIcon, m_animalIcon, m_rewardIcon, m_currentLevel, m_animationDelay,
             m_animationSpeed, m_shakeIntensityCurve, m_startAudioClips, m_swapAudioClips, m_onAnimationStarted,
             m_onLevelSwapped, Action_ContinuePressed)
};
