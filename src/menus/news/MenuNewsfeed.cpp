#include "menus/news/MenuNewsfeed.h"

#include "menus/news/NewsfeedDailyCollectible.h"
#include "menus/news/NewsfeedGeneralAnnouncement.h"
#include "menus/news/NewsfeedScrollComposer.h"
#include "menus/news/NewsfeedSystem.h"
#include "menus/news/TicketEventButtonContent.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "shell/openers/ShowMenu.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(MenuNewsfeed);

namespace {

// Returns a live event that has no newsfeed article: one that is going on, or else one that has been announced.
IEventBannerProvider* EventWithoutArticle() {
    const auto providers = EventManager::GetEffectBehavioursOfType<IEventBannerProvider>();
    for (const EventStatus status : {EventStatus::Ongoing, EventStatus::Scheduled})
        for (IEventBannerProvider* provider : providers)
            if (provider->GetParentEventStatus() == status && provider->ShouldShowMainMenuEventBanner() &&
                !dynamic_cast<IEventEffectNewsfeedArticle*>(provider))
                return provider;
    return nullptr;
}

}

void MenuNewsfeed::OnCreate() {
    MenuRoot::OnCreate();
    m_newsfeedSystemRef->RegisterScrollComposer(m_scrollComposer);
    m_newsfeedSystemRef->RegisterGeneralAnnouncementPrefab(m_generalAnnouncement);
    m_newsfeedSystemRef->RegisterStoreGeneralAnnouncementPrefab(m_storeGeneralAnnouncement);
    m_newsfeedSystemRef->RegisterDailyCollectibleArticlePrefab(m_dailyCollectibleArticle);
}

void MenuNewsfeed::AfterShow(const std::any&) {
    m_newsfeedSystemRef->DisplayNewsfeed();
    m_ticketEvent = EventWithoutArticle();
    m_ticket->LookAtEffect(m_ticketEvent);
    m_ticket->GetObject().SetActive(bool(m_ticketEvent));
}

void MenuNewsfeed::Action_OpenTicket() {
    if (m_ticketEvent && m_ticketEvent->GetParentEventStatus() != EventStatus::Closed)
        m_ticketEvent->ShowDialogFromEventBanner();
}

void MenuNewsfeed::AfterHide() {
    if (m_newsfeedSystemRef) m_newsfeedSystemRef->HandleNewsfeedClose();
}

bool MenuNewsfeed::OnBackButton() {
    m_showMainMenu->Show();
    return BackButtonHandler::BackButtonProcessed;
}
