#include "run/bosses/BossState.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "engine/assets/SceneLoading.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundClip.h"
#include "run/bosses/Boss.h"
#include "run/content/BossContentManager.h"

REGISTER_TYPE(BossState);

void BossState::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterInterest(this, &BossState::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &BossState::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("OnBossBattleEnd", this, &BossState::DestroyBoss);
    EventDispatch::RegisterInterest("ResetGameState", this, &BossState::Event_ResetGameState);
}

std::string_view BossState::NextBossName() {
    if (IsNull() || !BossContentManager::IsAnyActiveBosses()) return {};
    std::string& next = Instance()->m_nextBossRefenceName;
    if (next.empty() || !BossContentManager::IsActive(next)) next = BossContentManager::Instance()->GetNextBossName();
    return next;
}

Routine BossState::LoadBoss() {
    if (!NextBossName().empty()) co_await Instance()->LoadNextBoss();
}

Routine BossState::LoadNextBoss() {
    DestroyBoss();
    m_currentBossReferenceName = m_nextBossRefenceName;
    bool arrived = false;
    const Finally giveUp([&, self = Ref(this)] {
        if (self && !arrived) DestroyBoss();
    });
    m_bossRoot = co_await BossContentManager::Instance()->LoadBoss(m_currentBossReferenceName);
    arrived = true;
    m_nextBossRefenceName = BossContentManager::Instance()->GetNextBossName();
}

void BossState::DestroyBoss() {
    if (m_currentBossReferenceName.empty()) return;
    if (const auto content = BossContentManager::Instance())
        UnloadScene(content->GetBundleName(m_currentBossReferenceName));
    m_bossRoot = {};
    m_currentBossReferenceName.clear();
}

void BossState::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_nextBossRefenceName.clear();
    BossContentManager::Instance()->SetNextBossNameIndex(
        properties.GetIntWithDefault(NEXT_BOSS_PROPERTY, FIRST_BOSS_ID));
}

// Saves which boss comes next. Keeps the saved value if no boss has been chosen since the game was started.
void BossState::Event_OnGameDataSaveRequest() {
    if (BossContentManager::IsNull()) return;
    if (m_nextBossRefenceName.empty() && PropertyStore::GetActiveProperties().DoesPropertyExist(NEXT_BOSS_PROPERTY))
        return;
    PropertyStore::Store(NEXT_BOSS_PROPERTY, BossContentManager::Instance()->GetIndex(m_nextBossRefenceName));
}

std::string_view BossState::CurrentBossName() {
    return NotNull() ? Instance()->m_currentBossReferenceName : std::string_view();
}

Ref<Boss> BossState::BossInstance() {
    return NotNull() && Instance()->m_bossRoot ? Instance()->m_bossRoot->FindBelow<Boss>() : nullptr;
}

Ref<Sprite> BossState::GetLogo() { return BossInstance() ? BossInstance()->Logo() : nullptr; }

Ref<SoundClip> BossState::GetMusic() { return BossInstance() ? BossInstance()->Music() : nullptr; }

std::string_view BossState::GetDodgeHintStringID() {
    return BossInstance() ? BossInstance()->DodgeHintStringID() : std::string_view();
}

std::string_view BossState::GetAttackHintStringID() {
    return BossInstance() ? BossInstance()->AttackHintStringID() : std::string_view();
}
