#pragma once

#include "shell/stacks/MenuRoot.h"

// An empty page between the results and the main menu. May show an advert, then opens the transition curtain to reveal
// the main menu.
class MenuMainMenuInterstitial : public MenuRoot {
public:
    bool IsBackButtonAllowed() override { return false; }

protected:
    void OnStart() override;
    void AfterShow(const std::any& parameters) override;

private:
    void MoveToNextPage() { StartRoutine(GoHome()); }
    Routine GoHome();
    void SkipNextInterstitial() { m_skipInterstitial = true; }
    void Event_OnNewGameStarted();

    bool m_skipInterstitial = false;

    DESCRIBE(MenuMainMenuInterstitial, MenuRoot)
};
