#include "menus/news/MenuNewsfeed.h"
#include "menus/news/NewsfeedDailyCollectible.h"
#include "menus/news/NewsfeedGeneralAnnouncement.h"
#include "menus/news/NewsfeedScrollComposer.h"
#include "menus/news/NewsfeedSystem.h"
#include "shell/openers/ShowMenu.h"
#include "shell/stacks/BackButtonHandler.h"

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
