#pragma once

#include "shell/stacks/MenuRoot.h"
#include <string>
#include <vector>

class ActiveProperties;
class CallToActionController;
class FirstReturnReports;
class MainMenuAlerts;
class MainMenuOffers;
class NewsfeedMainMenuButton;

// The main menu. Raises "MainMenuActive" each time it is shown. Its parts are components on the same object:
// MainMenuAlerts, MainMenuOffers, FirstReturnReports, BuilderEntrance and CloudResync.
class MenuMainMenu : public MenuRoot {
public:
    static constexpr std::string_view SeenCharacterProperty = "SeenCharacterMenu";

    bool IsBackButtonAllowed() override;
    void Action_CharacterMenu();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFocus(bool gained) override;
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void ReadPlayer();
    void UpdateFirstTimeUser();
    Routine FollowReplacedSave();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<MainMenuAlerts> m_alerts;
    Ref<MainMenuOffers> m_offers;
    Ref<FirstReturnReports> m_firstReturns;
    Ref<CallToActionController> m_callToActionController;
    Ref<NewsfeedMainMenuButton> m_newsfeedButton;
    std::vector<Ref<Object>> m_disableDuringTutorial;

    // Bindings in the content files can read these.
    bool m_FirstRun = false;
    std::string m_highScoreText;
    int m_scoreMultiplier = 1;

    bool m_seenCharacterMenu = false, m_gameDataLoaded = false;

    DESCRIBE(MenuMainMenu, MenuRoot, m_alerts, m_offers, m_firstReturns, m_callToActionController, m_newsfeedButton,
             m_disableDuringTutorial, m_FirstRun, m_highScoreText, m_scoreMultiplier, Action_CharacterMenu)
};
