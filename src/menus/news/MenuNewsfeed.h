#pragma once

#include "core/systems/SystemRef.h"
#include "shell/stacks/MenuRoot.h"

class IEventBannerProvider;
class NewsfeedDailyCollectible;
class NewsfeedGeneralAnnouncement;
class NewsfeedScrollComposer;
class NewsfeedSystem;
class ShowMenu;
class TicketEventButtonContent;

// The news page. It lends the NewsfeedSystem its strip and the templates of the articles. An event that writes no
// article has a ticket below them, with its time and progress.
class MenuNewsfeed : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_OpenTicket();

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    // Authored
    Ref<NewsfeedScrollComposer> m_scrollComposer;
    Ref<NewsfeedGeneralAnnouncement> m_generalAnnouncement, m_storeGeneralAnnouncement;
    Ref<NewsfeedDailyCollectible> m_dailyCollectibleArticle;
    Ref<ShowMenu> m_showMainMenu;
    Ref<TicketEventButtonContent> m_ticket;

    Ref<IEventBannerProvider> m_ticketEvent;
    SystemRef<NewsfeedSystem> m_newsfeedSystemRef;

    DESCRIBE(MenuNewsfeed, MenuRoot, m_scrollComposer, m_generalAnnouncement, m_storeGeneralAnnouncement,
             m_dailyCollectibleArticle, m_showMainMenu, m_ticket, Action_OpenTicket)
};
