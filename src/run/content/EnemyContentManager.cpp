#include "run/content/EnemyContentManager.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVDebug.h"
#include "run/enemies/EnemyGenerator.h"

REGISTER_TYPE(EnemyContentManager);

namespace {

using Kind = TrackEntity::Kind;
constexpr Kind specificEnemyOnlyTrackEntityKinds[] = {Kind::Snapfin, Kind::Kreblo, Kind::Spikes};

}

void EnemyContentManager::RequestContent(const Names& referenceNames, OnReady onReady, OnProgress onProgress) {
    m_requestedEnemyReferenceNames = referenceNames;
    ContentManager::RequestContent(referenceNames, std::move(onReady), std::move(onProgress));
}

void EnemyContentManager::UnloadContent() {
    m_enemyGenerator->ClearPools();
    ContentManager::UnloadContent();
}

std::string_view EnemyContentManager::GetPrefabName(std::string_view referenceName) {
    const EnemyItem* item = GetContentItem(referenceName);
    return item ? item->m_prefabName : std::string_view();
}

Routine EnemyContentManager::LoadEnemies(Names referenceNames) {
    co_await Until([&] { return AssetBundlesLoaded(referenceNames); });
    std::vector<Ref<Object>> enemies;
    for (const std::string& name : referenceNames) {
        const std::string_view bundle = GetBundleName(name), prefab = GetPrefabName(name);
        if (bundle.empty()) continue;
        if (const auto enemy = AssetManager::Instance()->LoadAsset<Object>(prefab.empty() ? bundle : prefab, bundle))
            enemies.push_back(enemy);
    }
    m_enemyGenerator->CreatePools(enemies);
}

void EnemyContentManager::SetForceDebugEnemyReferenceName(std::string_view referenceName) {
    if (!QVDebug::IsDevelopmentBuild() || referenceName == m_forceDebugEnemyReferenceName) return;
    Names names = m_requestedEnemyReferenceNames;
    std::erase(names, m_forceDebugEnemyReferenceName);
    for (const std::string& rival : RivalsOf(m_forceDebugEnemyReferenceName))
        if (std::ranges::count(names, rival) == 0) names.push_back(rival);

    m_forceDebugEnemyReferenceName = referenceName;
    if (!referenceName.empty() && std::ranges::count(names, referenceName) == 0) {
        for (const std::string& rival : RivalsOf(referenceName)) std::erase(names, rival);
        names.emplace_back(referenceName);
    }

    UnloadContent();
    RequestContent(names);
    StopRoutine(m_forceDebugLoadEnemiesCoroutine);
    m_forceDebugLoadEnemiesCoroutine = StartRoutine(LoadEnemies(names));
    EventDispatch::GenerateEvent("ResetTrackState");
}

ContentCatalogue::Names EnemyContentManager::RivalsOf(std::string_view referenceName) {
    const EnemyItem* enemy = GetContentItem(referenceName);
    Names rivals;
    for (const Kind kind : specificEnemyOnlyTrackEntityKinds) {
        const auto provides = [&](const EnemyItem& item) {
            return HasFlag(item.m_specificEnemyOnlyTrackEntityKind, kind);
        };
        if (enemy && provides(*enemy)) rivals.push_back(FindItem(provides)->m_referenceName);
    }
    return rivals;
}
