#include "meta/frontend/news/MenuNewsfeed.h"

#include "app/stacks/BackButtonHandler.h"
#include "app/stacks/ShowMenu.h"
#include "meta/frontend/news/NewsfeedDailyCollectible.h"
#include "meta/frontend/news/NewsfeedGeneralAnnouncement.h"
#include "meta/frontend/news/NewsfeedScrollComposer.h"
#include "meta/frontend/news/NewsfeedSystem.h"

REGISTER_TYPE(MenuNewsfeed);

void MenuNewsfeed::OnCreate() {
    MenuRoot::OnCreate();
    m_newsfeedSystemRef->RegisterScrollComposer(m_scrollComposer);
    m_newsfeedSystemRef->RegisterGeneralAnnouncementPrefab(m_generalAnnouncement);
    m_newsfeedSystemRef->RegisterStoreGeneralAnnouncementPrefab(m_storeGeneralAnnouncement);
    m_newsfeedSystemRef->RegisterDailyCollectibleArticlePrefab(m_dailyCollectibleArticle);
}

void MenuNewsfeed::AfterShow(const std::any&) { m_newsfeedSystemRef->DisplayNewsfeed(); }

void MenuNewsfeed::AfterHide() {
    if (m_newsfeedSystemRef) m_newsfeedSystemRef->HandleNewsfeedClose();
}

bool MenuNewsfeed::OnBackButton() {
    m_showMainMenu->Show();
    return BackButtonHandler::BackButtonProcessed;
}
