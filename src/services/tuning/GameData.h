#pragma once
#include "core/payloads/PayloadPopulator.h"
#include "services/server/Gatekeeper.h"
#include "services/tuning/CharacterSections.h"
#include "services/tuning/EconomySections.h"
#include "services/tuning/FeatureSections.h"
#include "services/tuning/GatekeeperSections.h"

struct GameData_Zone;
namespace GameServerAPI {
struct GameData;
}

// GameData has two parts. Each part is named after its sender: the gatekeeper or the game server.
ENUMERATION(GameDataTypes, Gatekeeper, Server)

// Settings of the game that the server can change, such as prices and rewards. They change only while the game is in
// the menu.
//
// Don't keep references to elements of a list, such as Zones()[0], because the next update invalidates them.
class GameData : public Tracked, public Quovell::PayloadPopulator {
public:
    using GameDataTypes = ::GameDataTypes;
    ENUMERATION(DataSource, Local, Remote, Bundled, Cached)

    // Loads the cached or packaged data, but doesn't apply them: UpdateServerGameData does that.
    GameData();
    ~GameData() override;

    // Until this returns true, GameData is incomplete. For example, there may be no characters and no zones.
    bool IsInitialised() const { return m_gatekeeperDataInitialised && m_serverDataInitialised; }

    const GameData_Advertisements& Advertisements() const { return m_advertisements; }
    const GameData_AgeGate& AgeGate() const { return m_ageGate; }
    const std::vector<GameData_Analytics>& Analytics() const { return m_analytics; }
    const GameData_Bosses& Bosses() const { return m_bosses; }
    const GameData_CharacterUpgrades& CharacterUpgrades() const { return m_characterUpgrades; }
    const GameData_Characters& Characters() const { return m_characters; }
    const GameData_CloudSave& CloudSave() const { return m_cloudSave; }
    const GameData_CrossPromotionDialog& CrossPromotionDialog() const { return m_crossPromotionDialog; }
    const GameData_DailyRewards& DailyRewards() const { return m_dailyRewards; }
    const GameData_DayNightCycle& DayNightCycle() const { return m_dayNightCycle; }
    const GameData_Debug& Debug() const { return m_debug; }
    const GameData_EmailRegistration& EmailRegistration() const { return m_emailRegistration; }
    const GameData_FreeRingsAd& FreeRingsAd() const { return m_freeRingsAd; }
    const GameData_FriendScoreHUD& FriendScoreHud() const { return m_friendScoreHud; }
    const GameData_Missions& Missions() const { return m_missions; }
    const GameData_Munchor& Munchor() const { return m_munchor; }
    const GameData_Newsfeed& Newsfeed() const { return m_newsfeed; }
    const GameData_Offerwall& Offerwall() const { return m_offerwall; }
    const std::vector<GameData_OneOffPromo>& OneOffPromos() const { return m_oneOffPromos; }
    const GameData_RateMeDialog& RateMeDialog() const { return m_rateMeDialog; }
    const std::vector<GameData_ResourceConstraints>& ResourceConstraints() const { return m_resourceConstraints; }
    const GameData_Revive& Revive() const { return m_revive; }
    const GameData_RewardedVideos& RewardedVideos() const { return m_rewardedVideos; }
    const GameData_RunSummary& RunSummary() const { return m_runSummary; }
    const GameData_SpringSection& SpringSection() const { return m_springSection; }
    const GameData_StarterPack& StarterPack() const { return m_starterPack; }
    const std::vector<GameData_StoreSection>& StoreSections() const { return m_storeSections; }
    const GameData_Tumblink& Tumblink() const { return m_tumblink; }
    const GameData_UpdateDialog& UpdateDialog() const { return m_updateDialog; }
    const GameData_UpgradeScreen& UpgradeScreen() const { return m_upgradeScreen; }
    const GameData_WheelOfFortune& WheelOfFortune() const { return m_wheelOfFortune; }
    const std::vector<GameData_Zone>& Zones() const { return m_zones; }

    // Applies the cached or packaged settings that the constructor has loaded. Does nothing if these settings or newer
    // settings are already in use.
    void UpdateServerGameData();
    // Applies and caches the data that a login has brought.
    void UpdateServerGameData(GameServerAPI::GameData received);
    bool IsSafePointToUpdateProperties() const override;

    struct LoginInfo {
        int hash = 0;
        std::string identifier;
    };
    LoginInfo GetServerLoginInfo() const;
    DataSource GetDataSource(GameDataTypes type) const;
    std::string_view GetDescriptionDataSource(GameDataTypes type) const;

private:
    void Event_GatekeeperConnectionAttempt(const Gatekeeper::Connection& connection);
    void LoadServerData();
    void ApplyServerData();
    void ApplyCachedGatekeeperData();
    void ApplyGatekeeperData(const Quovell::JSONHashtable& data);
    void SendUpdateEventGatekeeper();
    void SendUpdateEventServer();

    GameData_Advertisements m_advertisements;
    GameData_AgeGate m_ageGate;
    std::vector<GameData_Analytics> m_analytics;
    GameData_Bosses m_bosses;
    GameData_CharacterUpgrades m_characterUpgrades;
    GameData_Characters m_characters;
    GameData_CloudSave m_cloudSave;
    GameData_CrossPromotionDialog m_crossPromotionDialog;
    GameData_DailyRewards m_dailyRewards;
    GameData_DayNightCycle m_dayNightCycle;
    GameData_Debug m_debug;
    GameData_EmailRegistration m_emailRegistration;
    GameData_FreeRingsAd m_freeRingsAd;
    GameData_FriendScoreHUD m_friendScoreHud;
    GameData_Missions m_missions;
    GameData_Munchor m_munchor;
    GameData_Newsfeed m_newsfeed;
    GameData_Offerwall m_offerwall;
    std::vector<GameData_OneOffPromo> m_oneOffPromos;
    GameData_RateMeDialog m_rateMeDialog;
    std::vector<GameData_ResourceConstraints> m_resourceConstraints;
    GameData_Revive m_revive;
    GameData_RewardedVideos m_rewardedVideos;
    GameData_RunSummary m_runSummary;
    GameData_SpringSection m_springSection;
    GameData_StarterPack m_starterPack;
    std::vector<GameData_StoreSection> m_storeSections;
    GameData_Tumblink m_tumblink;
    GameData_UpdateDialog m_updateDialog;
    GameData_UpgradeScreen m_upgradeScreen;
    GameData_WheelOfFortune m_wheelOfFortune;
    std::vector<GameData_Zone> m_zones;

    std::unique_ptr<GameServerAPI::GameData> m_serverGameData; // from the cache, the package or the last login
    DataSource m_dataSourceGatekeeper = DataSource::Local, m_dataSourceServer = DataSource::Local;
    bool m_gatekeeperDataInitialised = false, m_serverDataInitialised = false;
};
