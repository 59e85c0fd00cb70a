#pragma once
#include "progress/characters/ContentManager.h"
#include "run/track/entities/TrackEntity.h"

class EnemyGenerator;

struct EnemyItem : ContentItem {
    std::string m_prefabName; // name of the enemy's template; empty if the template has the same name as the bundle
    // The enemy's kind if the enemy is a Snapfin, a Kreblo or Spikes. Otherwise 0.
    TrackEntity::Kind m_specificEnemyOnlyTrackEntityKind{};

    DESCRIBE(EnemyItem, ContentItem, m_prefabName, m_specificEnemyOnlyTrackEntityKind)
};

// Loads the enemies of a content set, and gives their templates to the EnemyGenerator.
class EnemyContentManager : public ContentManager<EnemyContentManager, EnemyItem> {
public:
    void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {}) override;
    void UnloadContent() override;
    static std::string_view GetPrefabName(std::string_view referenceName);
    // Waits for the bundles, then fills the pools of the EnemyGenerator.
    Routine LoadEnemies(Names referenceNames);

    // The name of the enemy that a developer has chosen in the debug menu to see it on the track. Empty if none is
    // chosen.
    std::string_view GetForceDebugEnemyReferenceName() const { return m_forceDebugEnemyReferenceName; }
    // Loads this enemy for testing, in place of the standard enemies of the same kind. An empty name restores the
    // standard enemies.
    void SetForceDebugEnemyReferenceName(std::string_view referenceName);

private:
    // Returns the standard enemies that are removed from the track while a developer tests the enemy `referenceName`.
    static Names RivalsOf(std::string_view referenceName);

    Ref<EnemyGenerator> m_enemyGenerator;

    Names m_requestedEnemyReferenceNames;
    std::string m_forceDebugEnemyReferenceName;
    Ref<Running> m_forceDebugLoadEnemiesCoroutine;

    DESCRIBE(EnemyContentManager, ContentManager, m_contentList, m_enemyGenerator)
};
