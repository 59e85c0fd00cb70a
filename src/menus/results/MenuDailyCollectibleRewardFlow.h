#pragma once
#include "menus/results/MenuContent_DailyCollectibleRewardFlow.h"
#include "shell/stacks/PrefabContentScreen.h"

// The page that gives the reward for the day's collectibles. Shown when the player has declined a revive, before the
// results. Its content comes from the live event.
class MenuDailyCollectibleRewardFlow : public PrefabContentMenu<MenuContent_DailyCollectibleRewardFlow> {
public:
    bool IsBackButtonAllowed() override { return false; }
    void MoveToNextPage();

protected:
    void InstantiateContent(const std::any& parameters) override;

private:
    bool m_leaving = false;

    DESCRIBE(MenuDailyCollectibleRewardFlow, MenuRoot, m_contentRoot)
};
