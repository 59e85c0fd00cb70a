#pragma once
#include "progress/levels/XpSystem.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class SoundClip;
class Text;
}
class ConvertDigitsToImages;

// Celebrates a new level: the old number shakes, shrinks and gives way to the new one, above the level's prize or the
// zone and animal friend that it unlocks. Each showing tells of one record that the XpSystem has queued.
class Dialog_LevelUp : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Level Up Dialog";

    using LevelUpData = XpSystem::LevelUpData;

    void Action_ContinuePressed();
    // The way out of a zone's dialog is the same for both.
    bool OnBackButton() override;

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

    // Authored
    Ref<QVPop> m_QvPopper;
    Ref<Object> m_defaultRewardGroup, m_zoneRewardGroup;
    Ref<Text> m_rewardType, m_rewardText, m_buttonText; // the first is the zone's name
    Ref<Image> m_zoneIcon, m_animalIcon, m_rewardIcon;
    Ref<ConvertDigitsToImages> m_currentLevel;
    float m_animationDelay = 0.75f, m_animationSpeed = 0.5f; // seconds of the shake, and of each change of size
    Curve m_shakeIntensityCurve;
    std::vector<Ref<SoundClip>> m_startAudioClips, m_swapAudioClips;
    CallbackList<> m_onAnimationStarted, m_onLevelSwapped;

    std::vector<LevelUpData> m_queuedLevelUps;
    LevelUpData m_shown;
    Vector3 m_originalLevelScale{1};
    bool m_preBuilderFTUEUnlock = false; // too early for the page that reveals a zone
    bool m_leaving = false;

    DESCRIBE(Dialog_LevelUp, DialogRoot, m_QvPopper, m_defaultRewardGroup, m_zoneRewardGroup, m_rewardType,
             m_rewardText, m_buttonText, m_zoneIcon, m_animalIcon, m_rewardIcon, m_currentLevel, m_animationDelay,
             m_animationSpeed, m_shakeIntensityCurve, m_startAudioClips, m_swapAudioClips, m_onAnimationStarted,
             m_onLevelSwapped, Action_ContinuePressed)
};
