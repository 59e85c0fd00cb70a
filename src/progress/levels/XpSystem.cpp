#include "progress/levels/XpSystem.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "menus/frame/CurrencyPause.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/rewards/Dialog_LevelUp.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/store/StorePurchases.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(XpSystem);

namespace {
Setting<int> startLevel("start-level", 1, "the least level at which the player starts");
constexpr std::string_view xpProperty = "xpAmount";
}

void XpSystem::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterInterest(this, &XpSystem::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &XpSystem::Event_OnGameDataSaveRequest);
}

float XpSystem::GetProgressForLevel(int currentXP, int currentLevel) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return 1;
    return float(currentXP - GetAbsoluteThresholdForLevel(currentLevel)) / float(level->xpToNextLevel);
}

std::string XpSystem::GetProgressStringForLevelAndXP(int currentLevel, int currentXP) {
    const XpLevelMetaData* level = GetLevelMetaData(currentLevel);
    if (!level || currentLevel >= GetMaxLevel()) return StringTable::GetString("MULTIPLIER_MAX"_text);
    return fmt::format("{0}/{1}", currentXP - GetAbsoluteThresholdForLevel(currentLevel), level->xpToNextLevel);
}

TrackZone XpSystem::GetZoneOfLevel(int level) {
    const ProgressionData* entry = ProgressionManager::GetAvailableProgressionDataFromLevel(level);
    if (!entry) return TrackZone::Invalid;
    if (!TrackGenerator::Instance()) return entry->UnlockedZone();
    const TrackDatabase::ZoneInfo* zone = TrackGenerator::Instance()->Database().GetZoneInfo(entry->UnlockedZone());
    return zone && zone->trackAvailable ? entry->UnlockedZone() : TrackZone::Invalid;
}

void XpSystem::AwardXp(int xpToAward, std::string_view reason, bool saveData, bool skipLevelUpSequence) {
    if (IsNull()) return;
    XpSystem& system = *Instance();
    const int oldLevel = GetCurrentLevel();
    system.m_xpAmount = int(std::clamp<std::int64_t>(std::int64_t(system.m_xpAmount) + xpToAward, 0, INT32_MAX));
    const int newLevel = GetCurrentLevel();

    if (newLevel != oldLevel) EventDispatch::GenerateEvent("OnXpLevelIncreased", newLevel);
    if (newLevel > oldLevel && !skipLevelUpSequence)
        system.StartRoutine(system.ShowRewardDialogWhenAllowed(oldLevel, newLevel));
    AppsFlyerAnalyticsCollector::AfLevelAchievedEvent(std::to_string(newLevel), int(GetProgress() * 100));
    GameAnalyticsCollector::ResourceGivenEvent(ResourceName::XP, "Currency", reason, "", XpAmount(), xpToAward);
    if (saveData) PropertyStore::SaveDelayed();
}

// The prizes are in the wallet at once, so that they are saved with the experience; the top bar shows them later.
Routine XpSystem::ShowRewardDialogWhenAllowed(int oldLevel, int newLevel) {
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    const Ref<ScreenBlockController> block = ScreenBlockController::Instance();
    if (block && topBar && topBar->IsShowing()) block->BlockForFiveSeconds();
    if (topBar) topBar->SetIsLevelingUp(true);
    const CurrencyPause pause;
    const int records = PayLevels(oldLevel, newLevel);

    co_await NextFrame();
    co_await Until([this] { return CanShowDialog(); });
    for (int i = 0; i < records; ++i) DialogStack::ShowDialog(Dialog_LevelUp::DialogID);
    if (block) block->SetBlockingEnabled(false);
}

// A level brings a zone or pays. Answers with the number of records that the dialog has been given.
int XpSystem::PayLevels(int oldLevel, int newLevel) {
    std::vector<Dialog_LevelUp::LevelUpData> records;
    int rings = 0, starRings = 0, lastPayingLevel = 0;
    for (int level = oldLevel + 1; level <= newLevel; ++level) {
        if (const TrackZone zone = GetZoneOfLevel(level); zone != TrackZone::Invalid) {
            records.push_back({.level = level, .zone = zone});
            EventDispatch::GenerateEvent("OnSetRevealZone", zone);
            continue;
        }
        const XpLevelMetaData& prize = *GetLevelMetaData(level);
        (prize.rewardType == RewardType::Rings ? rings : starRings) += prize.rewardAmount;
        lastPayingLevel = level;
    }

    const auto pay = [&](std::string_view entry, int amount, bool isKorvex) {
        if (amount < 1) return;
        StorePurchases::RequestReward(entry, amount, RewardReason::XpLevelUp, StorePurchases::ShowDialog::No,
                                      StoreReason::LevelUpXP);
        records.push_back({.level = lastPayingLevel, .rewardAmount = amount, .isKorvex = isKorvex});
    };
    pay("xp_level_up_reward_rings", rings, /*isKorvex=*/false);
    pay("xp_level_up_reward_korvex", starRings, /*isKorvex=*/true);

    if (!m_dialogLevelUp) return 0;
    for (const Dialog_LevelUp::LevelUpData& record : records) m_dialogLevelUp->SetRewardAmount(record);
    return int(records.size());
}

bool XpSystem::CanShowDialog() const {
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    const bool inMenus = AppModes::InMenu() && !MenuTriggers::Instance()->PreparingGame();
    return inMenus && !DialogStack::IsDialogShown() && !StorePurchases::IsPurchaseInProgress() &&
           !(topBar && topBar->IsLevelingUp());
}

void XpSystem::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_xpAmount = std::max(properties.GetInt(xpProperty), GetAbsoluteThresholdForLevel(startLevel()));
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    if (!topBar) return;
    topBar->UpdateBindingSources(/*allowAnimation=*/false);
    topBar->UpdateXpParticleTarget();
}

void XpSystem::Event_OnGameDataSaveRequest() { PropertyStore::Store(xpProperty, m_xpAmount); }
