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

// The news page. The NewsfeedSystem fills it with articles. A live event without an article is shown as a ticket below
// the articles, with its time and progress.
class MenuNewsfeed : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_OpenTicket();

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    // Set in the content files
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
