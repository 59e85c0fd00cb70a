#pragma once

#include <vector>

#include "core/Engine.h"
#include "core/systems/ISystem.h"
#include "progress/liveevents/Event.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/MenuEnums.h"

class IEventEffectNewsfeedArticle;
class NewsfeedDailyCollectible;
class NewsfeedGeneralAnnouncement;
class NewsfeedMainMenuButton;
class NewsfeedScrollComposer;
namespace ZoltVrisk::Server {
class EventEffectNewsfeedAnnouncement;
}

// An article on the page, and the live event's effect that has made it.
struct NewsfeedArticle {
    Ref<Object> object;
    Ref<IEventEffectNewsfeedArticle> effect;
    EventBundleHold bundle; // its pictures stay, should the event close under the open page
};

// Gathers the articles of the live events, sets the main menu's news button by them, and fills the news page when it
// opens. The tuning can switch all of it off. A system of the application.
class NewsfeedSystem : public PlainSystem {
public:
    NewsfeedSystem();

    bool NewsfeedEnabled() const { return m_newsfeedEnabled; }

    // The templates from which effects make their articles.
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
    std::vector<Ref<IEventEffectNewsfeedArticle>> m_articleEffects; // the lightest first
    Ref<ZoltVrisk::Server::EventEffectNewsfeedAnnouncement> m_announcementEffect;
    // Its conditions count each time that they are asked, so it is asked once for each visit to the main menu.
    Ref<ZoltVrisk::Server::EventEffectNewsfeedAnnouncement> m_askedAnnouncement;
    bool m_isAnnouncing = false;
    std::vector<NewsfeedArticle> m_articlePrefabs; // of the open page

    Ref<NewsfeedScrollComposer> m_scrollComposer;
    Ref<NewsfeedMainMenuButton> m_mainMenuButton;
    Ref<NewsfeedGeneralAnnouncement> m_generalAnnouncement, m_storeGeneralAnnouncement;
    Ref<NewsfeedDailyCollectible> m_dailyCollectibleArticle;
};
