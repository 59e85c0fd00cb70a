#pragma once

#include "core/systems/SystemRef.h"
#include "shell/stacks/MenuRoot.h"

class NewsfeedDailyCollectible;
class NewsfeedGeneralAnnouncement;
class NewsfeedScrollComposer;
class NewsfeedSystem;
class ShowMenu;

// The news page. The NewsfeedSystem fills it with articles.
class MenuNewsfeed : public MenuRoot {
public:
    bool OnBackButton() override;

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<NewsfeedScrollComposer> m_scrollComposer;
    Ref<NewsfeedGeneralAnnouncement> m_generalAnnouncement, m_storeGeneralAnnouncement;
    Ref<NewsfeedDailyCollectible> m_dailyCollectibleArticle;
    Ref<ShowMenu> m_showMainMenu;

    SystemRef<NewsfeedSystem> m_newsfeedSystemRef;

    DESCRIBE(MenuNewsfeed, MenuRoot, m_scrollComposer, m_generalAnnouncement, m_storeGeneralAnnouncement,
             m_dailyCollectibleArticle, m_showMainMenu)
};
