#pragma once

#include <string>

#include "app/stacks/MenuRoot.h"

class AnimatedCounter;

// The main menu. Arriving at it raises "MainMenuActive".
// Stand-in: it shows the wallet, chooses a zone and starts a run; no missions, events, news, store or builder.
class MenuMainMenu : public MenuRoot {
public:
    std::string ZoneName() const;

    void ShowComplete() override;
    void Trigger_Play();
    void Trigger_NextZone();
    void Trigger_PreviousZone();

private:
    DESCRIBE(MenuMainMenu, MenuRoot, ZoneName, Trigger_Play, Trigger_NextZone, Trigger_PreviousZone)
};
