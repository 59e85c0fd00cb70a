#pragma once
#include "app/stacks/MenuRoot.h"

// The empty page between the results and the main menu, on which the curtain opens.
// Stand-in: it never shows an advert.
class MenuMainMenuInterstitial : public MenuRoot {
public:
    void ShowComplete() override;
    bool IsBackButtonAllowed() override { return false; }

private:
    Routine GoHome();

    DESCRIBE(MenuMainMenuInterstitial, MenuRoot)
};
