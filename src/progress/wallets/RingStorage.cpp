#include "progress/wallets/RingStorage.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/analytics/PublisherReports.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/CharacterCounters.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/store/StoreReason.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/QelboSDKEvent.h"

REGISTER_TYPE(RingStorage);

namespace {

const LogCategory<RingStorage> logCategory;

constexpr const char* collectedInRun = StoreReason::CollectedInRun;

void ChangeWallet(int& wallet, ResourceName resource, const RingStorage::RingsParams& change) {
    if (change.amount == 0) {
        QVOutput::LogError(
            "Attempting to change the value of {} but the value has not been changed. StoreId: {}. Reason: {}.",
            resource == ResourceName::GoldRings ? "gold rings" : "Prismor Rings", change.storeID, change.reason);
        return;
    }
    wallet = TruncateToInt(double(wallet) + change.amount);
    if (change.sendAnalytics)
        GameAnalyticsCollector::ResourceChanged(resource, "Currency", change.reason, change.storeID, wallet,
                                                change.amount);
}

void TellPublisher(std::string_view reason) {
    PublisherReports::UpdataQelboSDKEventData();
    QelboSDKEvent::CurrencyAwarded(reason);
}

}

void RingStorage::OnStart() {
    const auto listen = [this](EventName name, auto handler) {
        EventDispatch::RegisterInterest(name, this, handler, EventDispatch::Priority::Highest);
    };
    listen("OnNewGameStarted", &RingStorage::Event_OnNewGameStarted);
    listen("OnGameFinished", &RingStorage::ActuallyBankRings);
    listen("RunCancelled", &RingStorage::ActuallyBankRings);
    listen("OnSpringEnd", &RingStorage::Event_OnSpringEnd);
    listen("OnRingBankRequest", &RingStorage::BankRingsAndIncreaseMult);
    listen("OnGameDataSaveRequest", &RingStorage::Event_OnGameDataSaveRequest);
    listen("OnRingsAwarded", &RingStorage::Event_OnRingsAwarded);
    listen("OnStarRingsAwarded", &RingStorage::Event_OnStarRingsAwarded);
    // Register with Priority::High, not Highest: the RingExplosion must read the number of held rings before this
    // listener sets it to 0.
    EventDispatch::RegisterInterest("OnRingExplosion", this, &RingStorage::Event_OnRingExplosion,
                                    EventDispatch::Priority::High);
    LoadEvent::RegisterInterest(this, &RingStorage::Event_OnGameDataLoaded);
}

void RingStorage::Tally(int count) {
    Shared<Run>().justBanked = false;
    if (count == 0) return;
    Shared<Run>().held += count;
    Shared<Run>().sectionTotal += count;

    using enum PlayerStats::StatNames;
    for (const auto stat : {RingsCollected_Total, RingsCollected_Session, RingsCollected_Run})
        PlayerStats::IncreaseStat(stat, count);
    CharacterCounters::Count(CharacterCounters::Deed::CollectRings, count);
    StatListener::InvokeStat(StatListener::StatType::CollectRings, count);
}

void RingStorage::BankRingsAndIncreaseMult() {
    Run& run = Shared<Run>();
    run.lastMultiplier = NextBankingMultiplier();
    run.sectionCollected = std::exchange(run.held, 0);
    run.sectionBanked = run.sectionCollected * run.lastMultiplier;
    run.banked += run.sectionBanked;
    run.justBanked = true;
}

void RingStorage::ActuallyBankRings() {
    Run& run = Shared<Run>();
    if (UnpaidRings() == 0) return;
    run.banked = UnpaidRings();
    run.isPaid = true;
    UpdateTotalBankedRings({.amount = run.banked, .reason = collectedInRun});
    ConditionalLog("Banks {} rings", run.banked);
}

int RingStorage::UnpaidRings() {
    const Run& run = Shared<Run>();
    if (run.isPaid) return 0;
    const bool doubles = PowerUpsInventory::GetPowerUpCount(PowerUpType::DoubleRing, Carousel::FrontCharacterID()) > 0;
    return run.banked * (doubles ? 2 : 1);
}

void RingStorage::UpdateRingDoubler(std::string_view storeID) {
    UpdateTotalBankedRings({.amount = RunBankedRings(),
                            .reason = StoreReason::WatchedVideoAdToDoubleGoldRingsReward,
                            .storeID = std::string(storeID)});
}

void RingStorage::AwardRings(int amount, std::string_view reason, std::string_view storeID, bool sendAnalytics) {
    EventDispatch::GenerateEvent("OnRingsAwarded",
                                 RingsParams{amount, std::string(reason), std::string(storeID), sendAnalytics});
}

void RingStorage::AwardStarRings(int amount, std::string_view reason, std::string_view storeID, bool sendAnalytics) {
    EventDispatch::GenerateEvent("OnStarRingsAwarded",
                                 RingsParams{amount, std::string(reason), std::string(storeID), sendAnalytics});
}

void RingStorage::Event_OnRingsAwarded(const RingsParams& award) {
    UpdateTotalBankedRings(award);
    TellPublisher(award.reason);
}

void RingStorage::Event_OnStarRingsAwarded(const RingsParams& award) {
    ChangeWallet(Shared<Wallets>().stars, ResourceName::Prismors, award);
    TellPublisher(award.reason);
    if (award.reason == collectedInRun) Shared<Run>().stars += award.amount;
    else PropertyStore::SaveDelayed(); // star rings found in a run are saved later, because saving could delay a frame
}

// Changes the number of gold rings in the wallet, but doesn't raise "OnRingsAwarded".
void RingStorage::UpdateTotalBankedRings(const RingsParams& change) {
    ChangeWallet(Shared<Wallets>().gold, ResourceName::GoldRings, change);
}

void RingStorage::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    Shared<Wallets>() = {.gold = std::max(properties.GetIntWithDefault(BankedRingsSaveProperty, m_startingRings), 0),
                         .stars = std::max(properties.GetIntWithDefault(StarRingsSaveProperty, m_startingKorvex), 0)};
}

void RingStorage::Event_OnGameDataSaveRequest() {
    // Include the rings of the current run: they would be lost if the program were killed before the run ends.
    PropertyStore::Store(BankedRingsSaveProperty, TruncateToInt(double(TotalBankedRings()) + UnpaidRings()));
    PropertyStore::Store(StarRingsSaveProperty, TotalStarRings());
}
