#include "run/content/BossContentManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/assets/SceneLoading.h"
#include "services/tuning/GameData.h"

REGISTER_TYPE(BossContentManager);

void BossContentManager::OnCreate() {
    ContentManager::OnCreate();
    EventDispatch::RegisterInterest("GameDataUpdated", this, &BossContentManager::Event_GameDataUpdated);
}

void BossContentManager::RequestContent(const Names& referenceNames, OnReady onReady, OnProgress onProgress) {
    m_requestedBossReferenceNames = referenceNames;
    m_onRequestedContentReady = std::move(onReady);
    m_onBundlesProgress = std::move(onProgress);
    WaitForContent();
}

void BossContentManager::Event_GameDataUpdated(const GameData& gameData, GameDataTypes typeUpdated) {
    if (typeUpdated != GameDataTypes::Server) return;
    m_gameDataBosses = gameData.Bosses();
    WaitForContent();
}

void BossContentManager::WaitForContent() {
    if (!m_requestedBossReferenceNames || !m_gameDataBosses) return;
    Names bundles;
    for (const std::string& name : *m_requestedBossReferenceNames) {
        const BossItem* boss = GetContentItem(name);
        if (!boss) QVOutput::LogError("Content id {} doesn't match any items in the serialised list.", name);
        else if (m_gameDataBosses->IsBossEnabled(boss->m_bossIdentifier))
            bundles.insert(bundles.end(), {boss->m_bundleName, boss->m_audioBundleName});
    }
    StopRoutine(m_waitForContent);
    m_waitForContent = StartRoutine(LoadAndTell(std::move(bundles)));
}

Routine BossContentManager::LoadAndTell(Names bundles) {
    const Result<> loaded = co_await LoadBundles(std::move(bundles));
    const OnProgress onProgress = std::exchange(m_onBundlesProgress, {});
    const OnReady onReady = std::exchange(m_onRequestedContentReady, {});
    if (onProgress && loaded) onProgress(1);
    if (onReady) onReady(loaded);
}

RoutineOf<Ref<Object>> BossContentManager::LoadBoss(std::string referenceName) {
    const std::string bundle(GetBundleName(referenceName));
    if (const Result<> loaded = co_await LoadBundles({bundle}); !loaded) {
        QVOutput::LogError(loaded.error());
        co_return {};
    }
    const SceneOperation loading = LoadScene(bundle);
    co_await loading;

    Ref<Object> found;
    if (const Ref<Scene> scene = loading.GetScene())
        for (const Ref<Object>& root : scene->Roots())
            root->Walk(Include::Active, [&](Object& object) {
                if (object.Tag() == "BossRoot") found = object;
                return !found;
            });
    co_return found;
}

std::string_view BossContentManager::GetDisplayNameKey(std::string_view referenceName) {
    const BossItem* boss = GetContentItem(referenceName);
    return boss ? boss->m_displayNameKey : std::string_view();
}

std::string_view BossContentManager::GetAudioBundleName(std::string_view referenceName) {
    const BossItem* boss = GetContentItem(referenceName);
    return boss ? boss->m_audioBundleName : std::string_view();
}

int BossContentManager::GetTVType(std::string_view referenceName) {
    const BossItem* boss = GetContentItem(referenceName);
    return boss ? boss->m_tvType : -1;
}

std::optional<PlayerStats::DistanceNames> BossContentManager::GetDistanceName(std::string_view referenceName) {
    const BossItem* boss = GetContentItem(referenceName);
    return boss ? boss->m_distanceName : std::nullopt;
}

bool BossContentManager::IsActive(std::string_view referenceName) {
    const BossItem* boss = GetContentItem(referenceName);
    if (!boss) {
        QVOutput::LogError("Failed to find boss reference {}.", referenceName);
        return false;
    }
    const BossContentManager& self = *Instance();
    if (!self.m_gameDataBosses || !self.m_requestedBossReferenceNames) return false;
    if (self.ForcedBoss() && self.ForcedBoss() != boss) return false;
    return self.m_gameDataBosses->IsBossEnabled(boss->m_bossIdentifier) && IsLoaded(boss->m_bundleName) &&
           IsLoaded(boss->m_audioBundleName) && std::ranges::count(*self.m_requestedBossReferenceNames, referenceName);
}

bool BossContentManager::IsAnyActiveBosses() {
    return FindItem([](const BossItem& boss) { return IsActive(boss.m_referenceName); });
}

std::string BossContentManager::GetNextBossName() {
    if (const BossItem* forced = ForcedBoss()) return forced->m_referenceName;
    if (!m_requestedBossReferenceNames || m_requestedBossReferenceNames->empty()) return {};

    const Names& names = *m_requestedBossReferenceNames;
    for (std::size_t tried = 0; tried < names.size(); ++tried) {
        if (++m_nextBossNameIndex >= std::ssize(names)) m_nextBossNameIndex = 0;
        if (IsActive(names[m_nextBossNameIndex])) return names[m_nextBossNameIndex];
    }
    QVOutput::LogError("Stuck in an infinite loop when finding next boss name.");
    return names[m_nextBossNameIndex];
}

void BossContentManager::SetNextBossNameIndex(int index) {
    if (Has(index)) m_nextBossNameIndex = index - 1;
}

const BossItem* BossContentManager::ForcedBoss() const {
    if (m_forceDebugBossIdentifier == BossIdentifiers::Invalid) return nullptr;
    return FindItem([this](const BossItem& boss) { return boss.m_bossIdentifier == m_forceDebugBossIdentifier; });
}

void BossContentManager::SetForceDebugBossIdentifier(BossIdentifiers boss) {
    if (!QVDebug::IsDevelopmentBuild() || boss == m_forceDebugBossIdentifier) return;
    Names names = m_requestedBossReferenceNames.value_or(Names());
    if (const BossItem* before = ForcedBoss()) std::erase(names, before->m_referenceName);
    m_forceDebugBossIdentifier = boss;
    if (const BossItem* forced = ForcedBoss(); forced && std::ranges::count(names, forced->m_referenceName) == 0)
        names.push_back(forced->m_referenceName);

    UnloadContent();
    RequestContent(names);
    EventDispatch::GenerateEvent("ResetTrackState");
}
