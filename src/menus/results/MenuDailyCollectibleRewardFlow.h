#pragma once
#include "menus/results/MenuContent_DailyCollectibleRewardFlow.h"
#include "shell/stacks/PrefabContentScreen.h"

// The page that pays the day's collectibles before a run ends. What it shows comes from the live event.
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
