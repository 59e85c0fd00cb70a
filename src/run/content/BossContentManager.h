#pragma once
#include "progress/characters/ContentManager.h"
#include "progress/stats/PlayerStats.h"
#include "services/tuning/FeatureSections.h"

class GameData;
enum class GameDataTypes : int;

struct BossItem : ContentItem {
    GameData_Bosses::BossIdentifiers m_bossIdentifier = GameData_Bosses::BossIdentifiers::Invalid;
    std::string m_displayNameKey;
    std::string m_audioBundleName;
    int m_tvType = -1; // column of the boss's picture on the SpringTV's picture sheet
    // The statistic that counts the distance run in battles against this boss.
    std::optional<PlayerStats::DistanceNames> m_distanceName;

    DESCRIBE(BossItem, ContentItem, m_bossIdentifier, m_displayNameKey, m_audioBundleName, m_tvType, m_distanceName)
};

// Loads the bosses of a content set, and chooses the next boss. The tuning data decides which bosses are enabled.
class BossContentManager : public ContentManager<BossContentManager, BossItem> {
public:
    using BossIdentifiers = GameData_Bosses::BossIdentifiers;

    void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {}) override;

    // Returns an empty key if there is no such boss.
    static std::string_view GetDisplayNameKey(std::string_view referenceName);
    static std::string_view GetAudioBundleName(std::string_view referenceName);
    // Returns the column of the boss's picture on the SpringTV's picture sheet. Returns -1 if there is no such boss.
    static int GetTVType(std::string_view referenceName);
    static std::optional<PlayerStats::DistanceNames> GetDistanceName(std::string_view referenceName);

    // True if the boss is in the content set, enabled by the tuning data, and loaded.
    static bool IsActive(std::string_view referenceName);
    static bool IsAnyActiveBosses();
    // Returns the active bosses in turn, one with each call.
    std::string GetNextBossName();
    void SetNextBossNameIndex(int index);
    // Loads the boss's scene, and returns its object with the tag "BossRoot", or null if there is none.
    RoutineOf<Ref<Object>> LoadBoss(std::string referenceName);

    // For developers: if this is set, every battle is against this boss.
    BossIdentifiers GetForceDebugBossIdentifier() const { return m_forceDebugBossIdentifier; }
    void SetForceDebugBossIdentifier(BossIdentifiers boss);

protected:
    void OnCreate() override;

private:
    void WaitForContent();
    Routine LoadAndTell(Names bundles);
    const BossItem* ForcedBoss() const;
    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated);

    std::optional<Names> m_requestedBossReferenceNames;
    OnReady m_onRequestedContentReady; // called only once, then emptied
    OnProgress m_onBundlesProgress;
    std::optional<GameData_Bosses> m_gameDataBosses;
    Ref<Running> m_waitForContent;
    int m_nextBossNameIndex = -1; // index of the boss that GetNextBossName returned most recently; -1 at first
    BossIdentifiers m_forceDebugBossIdentifier = BossIdentifiers::Invalid;

    DESCRIBE(BossContentManager, ContentManager, m_contentList)
};
