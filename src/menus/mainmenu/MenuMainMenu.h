#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "common/Edition.h"
#include "menus/mainmenu/CallToActionController.h"
#include "menus/toasts/ToastController.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Image;
class Text;
}
class ExecuteOnBoolValue;

class NewsfeedMainMenuButton;
class QVButton;
class QVPop;

// The home of the game. Every arrival raises "MainMenuActive", toasts what the last run has brought, and works out
// what waits behind each button: its badge, its highlight, its call to action.
class MenuMainMenu : public MenuRoot {
public:
    ENUMERATION(SynchroniseCloud, MinimumDelayBetweenRefresh, InstantSynchronise)

    static constexpr std::string_view SeenCharacterProperty = "SeenCharacterMenu";
    static constexpr std::string_view CardsToastAnimationName = "character_screen_button_toast",
                                      CardsPendingUnlockAnimationName = "character_screen_button_unlock";
    static constexpr double CardsToastPreAnimationWaitSeconds = 0.25, CardsToastPostAnimationWaitSeconds = 0.5;
    static constexpr double MinSyncDelay = 15;

    // At once also for the widgets that follow its flags, or else at their next look.
    void RefreshAllAlerts(bool updateImmediately);
    Routine ResyncCloud(SynchroniseCloud style);
    bool IsBackButtonAllowed() override;
    static constexpr bool IsEmailRegistrationAccessible() { return Edition::hasNewsletter; }

    void ShowBuilder();
    void Action_CharacterMenu();
    void Action_SetAnimalSprite();
    void Action_OpenTumblink();
    void Action_OpenEmailRegistration();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFocus(bool gained) override;
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;
    void AfterHide() override;

private:
    // The arrival
    void ReadPlayer();
    Routine FollowReplacedSave();
    void UpdateFirstTimeUser();
    void ReportReturnToMenu();
    void UpdateNewsletter();
    Routine OpenCrossPromotion();
    Routine OpenBuilder();

    // Alerts
    void CountCharacterUpgrades();
    void LookForPendingUnlock();
    void RefreshTimeBasedAlerts();
    Routine KeepTimeBasedAlerts();
    void RequestCallToActions();
    void RecordBuilderCallout();
    void RecordRewardCallouts(bool increment);
    void ShowAnimalOnBuildCall(AnimalFriendType type);
    Routine CelebrateCards();

    void Event_ToastsFinished() { RefreshAllAlerts(/*updateImmediately=*/false); }
    void Event_ToastParticlesEnd(ToastType type);
    void Event_CarouselZoneChanged();
    void Event_MenuLeavingPage(MenuEnums page);
    void Event_OnSocialUserIdChanged() { StartRoutine(ResyncCloud(SynchroniseCloud::InstantSynchronise)); }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // Authored
    Ref<Rectangle> m_buildButtonTransform, m_rewardButtonTransform, m_cardButtonTransform;
    Ref<QVPop> m_builderNotification, m_rewardNotification;
    Ref<Text> m_builderNotificationText, m_rewardNotificationText;
    Ref<ClipPlayer> m_rewardButtonAnimation, m_buildButtonAnimation, m_characterScreenButtonAnimation;
    Ref<CallToActionController> m_callToActionController;
    std::vector<Ref<Image>> m_buildCallToActionImage;
    Ref<QVButton> m_crossPromoButton;
    Ref<NewsfeedMainMenuButton> m_newsfeedButton;
    Ref<Object> m_emailRegistrationButton;
    std::vector<Ref<Object>> m_disableDuringTutorial;
    std::vector<Ref<ExecuteOnBoolValue>> m_executeOnBoolValues;

    // What the widgets show
    bool m_FirstRun = false, m_playerAfterFirstBuild = false;
    std::string m_highScoreText, m_availableCharacterUpgrades;
    int m_scoreMultiplier = 1;
    bool m_characterUpgradesAvailable = false, m_charactersPendingUnlock = false;
    bool m_rewardAvailable = false, m_showFTUEMissionCallout = false;
    bool m_highlightBuildButton = false, m_unHighlightBuildButton = true;
    bool m_tumblinkEnabled = false;

    // The badges as they were before the run, which stand until the toasts have brought their news
    int m_previousRewardNotificationCount = 0, m_previousBuildNotificationCount = 0;
    bool m_rewardButtonPreviouslyHighlighted = false, m_builderButtonPreviouslyHighlighted = false;

    std::optional<ToastController> m_toastController;
    CallToActionController::Types m_activeCallToActions;
    double m_nextTimeBasedRefresh = 0, m_lastSyncTime = MinSyncDelay;
    bool m_resyncCloudActive = false, m_seenCharacterMenu = false, m_gameDataLoaded = false;
    std::array<bool, 3> m_firstReturnsReported{};

    DESCRIBE(MenuMainMenu, MenuRoot, m_buildButtonTransform, m_rewardButtonTransform, m_cardButtonTransform,
             m_builderNotification, m_rewardNotification, m_builderNotificationText, m_rewardNotificationText,
             m_rewardButtonAnimation, m_buildButtonAnimation, m_characterScreenButtonAnimation,
             m_callToActionController, m_buildCallToActionImage, m_crossPromoButton, m_newsfeedButton,
             m_emailRegistrationButton, m_disableDuringTutorial, m_executeOnBoolValues, m_FirstRun,
             m_playerAfterFirstBuild, m_highScoreText, m_availableCharacterUpgrades, m_scoreMultiplier,
             m_characterUpgradesAvailable, m_charactersPendingUnlock, m_rewardAvailable, m_showFTUEMissionCallout,
             m_highlightBuildButton, m_unHighlightBuildButton, m_tumblinkEnabled, ShowBuilder, Action_CharacterMenu,
             Action_SetAnimalSprite, Action_OpenTumblink, Action_OpenEmailRegistration)
};
