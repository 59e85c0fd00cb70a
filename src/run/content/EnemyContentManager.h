#pragma once
#include "progress/characters/ContentManager.h"
#include "run/track/entities/TrackEntity.h"

class EnemyGenerator;

struct EnemyItem : ContentItem {
    std::string m_prefabName;                               // empty if it is named like its bundle
    TrackEntity::Kind m_specificEnemyOnlyTrackEntityKind{}; // the special kinds that it provides

    DESCRIBE(EnemyItem, ContentItem, m_prefabName, m_specificEnemyOnlyTrackEntityKind)
};

// Loads the enemies of a content set, and hands their templates to the EnemyGenerator.
class EnemyContentManager : public ContentManager<EnemyContentManager, EnemyItem> {
public:
    void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {}) override;
    void UnloadContent() override;
    static std::string_view GetPrefabName(std::string_view referenceName);
    // Fills the generator's pools, once the bundles are in.
    Routine LoadEnemies(Names referenceNames);

    // For developers: one enemy joins those of the set, in the place of whoever provides its special kinds.
    std::string_view GetForceDebugEnemyReferenceName() const { return m_forceDebugEnemyReferenceName; }
    void SetForceDebugEnemyReferenceName(std::string_view referenceName);

private:
    // The first providers of the special kinds that this one provides too.
    static Names RivalsOf(std::string_view referenceName);

    Ref<EnemyGenerator> m_enemyGenerator; // authored

    Names m_requestedEnemyReferenceNames;
    std::string m_forceDebugEnemyReferenceName;
    Ref<Running> m_forceDebugLoadEnemiesCoroutine;

    DESCRIBE(EnemyContentManager, ContentManager, m_contentList, m_enemyGenerator)
};
