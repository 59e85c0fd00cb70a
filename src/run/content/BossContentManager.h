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
    int m_tvType = -1;                                        // his picture on the screens of springs
    std::optional<PlayerStats::DistanceNames> m_distanceName; // counts the way that is run against him

    DESCRIBE(BossItem, ContentItem, m_bossIdentifier, m_displayNameKey, m_audioBundleName, m_tvType, m_distanceName)
};

// Loads the bundles of those bosses of a content set that the tuning has switched on, and names them in turn. A request
// waits for the tuning, and each later tuning loads the bosses that it adds.
class BossContentManager : public ContentManager<BossContentManager, BossItem> {
public:
    using BossIdentifiers = GameData_Bosses::BossIdentifiers;

    void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {}) override;

    // A boss without an item has empty names, and the picture -1.
    static std::string_view GetDisplayNameKey(std::string_view referenceName);
    static std::string_view GetAudioBundleName(std::string_view referenceName);
    static int GetTVType(std::string_view referenceName);
    static std::optional<PlayerStats::DistanceNames> GetDistanceName(std::string_view referenceName);

    // In the content set, switched on, and loaded.
    static bool IsActive(std::string_view referenceName);
    static bool IsAnyActiveBosses();
    // The first active one after the one that it named last.
    std::string GetNextBossName();
    void SetNextBossNameIndex(int index);
    // Loads his scene, and answers with its object tagged "BossRoot", if there is one.
    RoutineOf<Ref<Object>> LoadBoss(std::string referenceName);

    // For developers: every battle is against this one.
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
    OnReady m_onRequestedContentReady; // both until they have been called
    OnProgress m_onBundlesProgress;
    std::optional<GameData_Bosses> m_gameDataBosses;
    Ref<Running> m_waitForContent;
    int m_nextBossNameIndex = -1; // among the requested names: the one that it named last
    BossIdentifiers m_forceDebugBossIdentifier = BossIdentifiers::Invalid;

    DESCRIBE(BossContentManager, ContentManager, m_contentList)
};
