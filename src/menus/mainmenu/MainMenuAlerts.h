#pragma once

#include "menus/mainmenu/CallToActionController.h"
#include "menus/toasts/ToastController.h"
#include "shell/stacks/MenuEnums.h"
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}
class ExecuteOnBoolValue;
class QVPop;

// Adds badges, highlights and animations to those main menu buttons that need the player's attention.
class MainMenuAlerts : public Component {
public:
    static constexpr std::string_view CardsToastAnimationName = "character_screen_button_toast",
                                      CardsPendingUnlockAnimationName = "character_screen_button_unlock";
    static constexpr double CardsToastPreAnimationWaitSeconds = 0.25, CardsToastPostAnimationWaitSeconds = 0.5;

    void ReadPlayer();
    // Called when the page is shown. Starts the toasts.
    void BeginVisit();
    void EndVisit();
    // Updates what the menu's buttons show, such as badges. If `updateImmediately` is true, also updates the components
    // in m_executeOnBoolValues now, without waiting for their next regular update.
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
    // After a pause, there is no free spin until a server has told the time.
    void Event_TrustedTimeChanged() { m_nextTimeBasedRefresh = 0; }
    // The dialog may have given a reward, or announced an event that opens a zone.
    void Event_OnDialogHidden() { RefreshAllAlerts(/*updateImmediately=*/false); }
    void Event_MenuLeavingPage(MenuEnums page);

    Ref<Rectangle> m_buildButtonTransform, m_rewardButtonTransform, m_cardButtonTransform;
    Ref<QVPop> m_builderNotification, m_rewardNotification;
    Ref<Text> m_builderNotificationText, m_rewardNotificationText;
    Ref<ClipPlayer> m_rewardButtonAnimation, m_buildButtonAnimation, m_characterScreenButtonAnimation;
    Ref<CallToActionController> m_callToActionController;
    std::vector<Ref<Image>> m_buildCallToActionImage;
    std::vector<Ref<ExecuteOnBoolValue>> m_executeOnBoolValues;

    // Bindings in the content files can read these.
    std::string m_availableCharacterUpgrades;
    bool m_characterUpgradesAvailable = false, m_charactersPendingUnlock = false;
    bool m_rewardAvailable = false, m_showFTUEMissionCallout = false;
    bool m_highlightBuildButton = false, m_unHighlightBuildButton = true;

    // Badge numbers from before the run. The badges keep showing them while toasts announce what the player has gained.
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
