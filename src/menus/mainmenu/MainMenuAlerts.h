#pragma once

#include <optional>
#include <string>
#include <vector>

#include "menus/mainmenu/CallToActionController.h"
#include "menus/toasts/ToastController.h"
#include "shell/stacks/MenuEnums.h"

namespace engine {
class Image;
class Text;
}
class ExecuteOnBoolValue;
class QVPop;

// Shows on the buttons of the main menu what waits behind them: a badge with a count, a mark, a call to action. After a
// run the toasts tell the news first, and each badge changes when its toast has reached the button. Stands on the
// page's root.
class MainMenuAlerts : public Component {
public:
    static constexpr std::string_view CardsToastAnimationName = "character_screen_button_toast",
                                      CardsPendingUnlockAnimationName = "character_screen_button_unlock";
    static constexpr double CardsToastPreAnimationWaitSeconds = 0.25, CardsToastPostAnimationWaitSeconds = 0.5;

    void ReadPlayer();
    // The page is shown; starts the toasts.
    void BeginVisit();
    void EndVisit();
    // The widgets that follow the flags change at once, or else at their next look.
    void RefreshAllAlerts(bool updateImmediately);

    void Action_SetAnimalSprite();

protected:
    void OnStart() override;

private:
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

    // Authored
    Ref<Rectangle> m_buildButtonTransform, m_rewardButtonTransform, m_cardButtonTransform;
    Ref<QVPop> m_builderNotification, m_rewardNotification;
    Ref<Text> m_builderNotificationText, m_rewardNotificationText;
    Ref<ClipPlayer> m_rewardButtonAnimation, m_buildButtonAnimation, m_characterScreenButtonAnimation;
    Ref<CallToActionController> m_callToActionController;
    std::vector<Ref<Image>> m_buildCallToActionImage;
    std::vector<Ref<ExecuteOnBoolValue>> m_executeOnBoolValues;

    // What the widgets show
    std::string m_availableCharacterUpgrades;
    bool m_characterUpgradesAvailable = false, m_charactersPendingUnlock = false;
    bool m_rewardAvailable = false, m_showFTUEMissionCallout = false;
    bool m_highlightBuildButton = false, m_unHighlightBuildButton = true;

    // The badges as they were before the run, which stand until the toasts have brought their news
    int m_previousRewardNotificationCount = 0, m_previousBuildNotificationCount = 0;
    bool m_rewardButtonPreviouslyHighlighted = false, m_builderButtonPreviouslyHighlighted = false;

    std::optional<ToastController> m_toastController;
    CallToActionController::Types m_activeCallToActions;
    double m_nextTimeBasedRefresh = 0;
    bool m_isVisited = false, m_playerAfterFirstBuild = false;

    DESCRIBE(MainMenuAlerts, Component, m_buildButtonTransform, m_rewardButtonTransform, m_cardButtonTransform,
             m_builderNotification, m_rewardNotification, m_builderNotificationText, m_rewardNotificationText,
             m_rewardButtonAnimation, m_buildButtonAnimation, m_characterScreenButtonAnimation,
             m_callToActionController, m_buildCallToActionImage, m_executeOnBoolValues, m_availableCharacterUpgrades,
             m_characterUpgradesAvailable, m_charactersPendingUnlock, m_rewardAvailable, m_showFTUEMissionCallout,
             m_highlightBuildButton, m_unHighlightBuildButton, Action_SetAnimalSprite)
};
