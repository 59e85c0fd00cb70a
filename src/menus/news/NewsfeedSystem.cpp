#include "menus/news/NewsfeedSystem.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "menus/liveevents/effects/EventEffectNewsfeedAnnouncement.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "menus/news/NewsfeedScrollComposer.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/MenuStack.h"

namespace {

using Article = Ref<IEventEffectNewsfeedArticle>;

bool IsListed(Article article) { return article && article->ArticleWeighting() >= 0; }

}

NewsfeedSystem::NewsfeedSystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&NewsfeedSystem::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&NewsfeedSystem::Shutdown>(this));
}

void NewsfeedSystem::Initialise() {
    using Self = NewsfeedSystem;
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Self::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("EventAction", this, &Self::Event_EventAction);
    EventDispatch::RegisterInterest("EventEffectAction", this, &Self::Event_EventEffectAction);
    EventDispatch::RegisterInterest("MainMenuActive", this, &Self::HandleDisplayMainMenu);
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &Self::Event_MenuLeavingPage);
}

void NewsfeedSystem::Shutdown() { EventDispatch::UnregisterAllInterest(this); }

void NewsfeedSystem::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server) m_newsfeedEnabled = gameData.Newsfeed().enabled;
}

void NewsfeedSystem::GatherEffects() {
    m_announcementEffect = EventManager::GetEffectOfType<EventEffectNewsfeedAnnouncement>();
    m_articleEffects.clear();
    for (IEventEffectNewsfeedArticle* article : EventManager::GetEffectBehavioursOfType<IEventEffectNewsfeedArticle>())
        m_articleEffects.push_back(article);
    std::ranges::stable_sort(m_articleEffects, {}, [](Article article) { return article->ArticleWeighting(); });
    RefreshButton();
}

void NewsfeedSystem::RefreshButton() {
    if (MenuStack::GetCurrentPageEnum() == MenuEnums::menu_main) HandleDisplayMainMenu();
}

// Collects the articles again only when an effect is completed. Other actions happen often, and don't change the list
// of articles.
void NewsfeedSystem::Event_EventEffectAction(const EventEffect&, EventEffect::EffectActions action) {
    if (action == EventEffect::EffectActions::Completed) GatherEffects();
    else RefreshButton();
}

bool NewsfeedSystem::HasUnreadArticles() const {
    return std::ranges::any_of(m_articleEffects, [](Article it) { return IsListed(it) && !it->ArticleHasBeenRead(); });
}

void NewsfeedSystem::HandleDisplayMainMenu() {
    if (!m_mainMenuButton) return;
    const bool isShown = m_newsfeedEnabled && !TutorialProgress::IsTrackTutorialEnabled() &&
                         FTUEManager::AllowNormalGameplay() && !m_articleEffects.empty();
    m_mainMenuButton->SetNewsfeedButtonEnabled(isShown);
    if (!isShown) return m_mainMenuButton->ImmediateHideAnnouncement(/*highlight=*/false);

    if (m_announcementEffect && m_announcementEffect != m_askedAnnouncement) {
        m_askedAnnouncement = m_announcementEffect;
        m_isAnnouncing = m_announcementEffect->EvaluateDisplayConditions();
        if (m_isAnnouncing)
            m_mainMenuButton->ShowAnnouncement(m_announcementEffect->AnnouncementLocId(),
                                               m_announcementEffect->AnnouncementPopoutTime());
    }
    if (!m_announcementEffect || !m_isAnnouncing) m_mainMenuButton->ImmediateHideAnnouncement(HasUnreadArticles());
}

void NewsfeedSystem::Event_MenuLeavingPage(MenuEnums page) {
    if (page != MenuEnums::menu_main) return;
    m_askedAnnouncement = nullptr;
    if (m_mainMenuButton) m_mainMenuButton->HideAnnouncement();
}

void NewsfeedSystem::DisplayNewsfeed() {
    if (!m_newsfeedEnabled) return;
    const bool wasAlerted = m_mainMenuButton->ButtonHighlightActive();
    const bool wasAnnounced = m_mainMenuButton->AnnouncementTextVisible();
    m_mainMenuButton->SetButtonHighlightState(false);

    for (const Article article : std::vector(m_articleEffects)) {
        const Ref<Object> object = IsListed(article) ? article->GenerateArticlePrefab() : nullptr;
        if (!object) continue;
        article->SetArticleInUse(true);
        m_articlePrefabs.push_back({object, article, article.As<EventEffect>()->BundleHold()});
    }
    if (m_articlePrefabs.empty()) return;

    GameAnalyticsCollector::NewsfeedOpenEvent(
        m_articlePrefabs.front().effect->ArticleAnalyticsName(), int(m_articlePrefabs.size()), wasAlerted, wasAnnounced,
        wasAnnounced && m_announcementEffect ? m_announcementEffect->EventID() : "");
    m_scrollComposer->DisplayNewsfeedArticles(m_articlePrefabs);
}

void NewsfeedSystem::HandleNewsfeedClose() {
    for (const NewsfeedArticle& article : m_articlePrefabs)
        if (article.effect) article.effect->SetArticleInUse(false);
    m_articlePrefabs.clear();
    if (m_scrollComposer) m_scrollComposer->ClearArticles();
}
