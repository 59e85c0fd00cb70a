#pragma once

#include "core/Engine.h"
#include "core/systems/ISystem.h"
#include "progress/liveevents/Event.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/MenuEnums.h"
#include <vector>

class IEventEffectNewsfeedArticle;
class NewsfeedDailyCollectible;
class NewsfeedGeneralAnnouncement;
class NewsfeedMainMenuButton;
class NewsfeedScrollComposer;
namespace ZoltVrisk::Server {
class EventEffectNewsfeedAnnouncement;
}

// An article on the news page, and the live event effect that has created it.
struct NewsfeedArticle {
    Ref<Object> object;
    Ref<IEventEffectNewsfeedArticle> effect;
    EventBundleHold bundle; // keeps the pictures loaded if the event closes while the page is open
};

// Collects the articles of the live events for the news page, and updates the news button on the main menu.
class NewsfeedSystem : public PlainSystem {
public:
    NewsfeedSystem();

    bool NewsfeedEnabled() const { return m_newsfeedEnabled; }

    // Live event effects copy these three templates to create their articles.
    Ref<NewsfeedGeneralAnnouncement> GeneralAnnouncement() const { return m_generalAnnouncement; }
    Ref<NewsfeedGeneralAnnouncement> StoreGeneralAnnouncement() const { return m_storeGeneralAnnouncement; }
    Ref<NewsfeedDailyCollectible> DailyCollectibleArticle() const { return m_dailyCollectibleArticle; }

    void RegisterGeneralAnnouncementPrefab(Ref<NewsfeedGeneralAnnouncement> it) { m_generalAnnouncement = it; }
    void RegisterStoreGeneralAnnouncementPrefab(Ref<NewsfeedGeneralAnnouncement> it) {
        m_storeGeneralAnnouncement = it;
    }
    void RegisterDailyCollectibleArticlePrefab(Ref<NewsfeedDailyCollectible> it) { m_dailyCollectibleArticle = it; }
    void RegisterScrollComposer(Ref<NewsfeedScrollComposer> composer) { m_scrollComposer = composer; }
    void RegisterMainMenuButton(Ref<NewsfeedMainMenuButton> button) { m_mainMenuButton = button; }

    void HandleDisplayMainMenu();
    void DisplayNewsfeed();
    void HandleNewsfeedClose();

private:
    void Initialise();
    void Shutdown();
    void GatherEffects();
    void RefreshButton();
    bool HasUnreadArticles() const;

    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_EventAction(const Event&, Event::EventActions) { GatherEffects(); }
    void Event_EventEffectAction(const EventEffect&, EventEffect::EffectActions action);
    void Event_MenuLeavingPage(MenuEnums page);

    bool m_newsfeedEnabled = false;
    std::vector<Ref<IEventEffectNewsfeedArticle>> m_articleEffects; // sorted by weighting, lowest first
    Ref<ZoltVrisk::Server::EventEffectNewsfeedAnnouncement> m_announcementEffect;
    // The announcement whose display conditions were checked during this visit to the main menu. Each check counts as
    // one showing, so there must be only one check per visit.
    Ref<ZoltVrisk::Server::EventEffectNewsfeedAnnouncement> m_askedAnnouncement;
    bool m_isAnnouncing = false;
    // The articles on the news page, not their templates; empty while the page is closed.
    std::vector<NewsfeedArticle> m_articlePrefabs;

    Ref<NewsfeedScrollComposer> m_scrollComposer;
    Ref<NewsfeedMainMenuButton> m_mainMenuButton;
    Ref<NewsfeedGeneralAnnouncement> m_generalAnnouncement, m_storeGeneralAnnouncement;
    Ref<NewsfeedDailyCollectible> m_dailyCollectibleArticle;
};
