/*
 * Runs a visit to the wheel in the order Open, any number of Spin calls, then Leave. Open lays out
 * the prizes from a seed made of the local date and a saved offset. Spin takes the winning segment
 * from WheelOfFortuneRewards, requests the reward, lets WheelOfFortuneSettings book a free or
 * video spin, and reports the result to analytics. Leave moves the saved offset on if there was a
 * spin.
 */
#include "progress/wheel/WheelOfFortune.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "services/analytics/GameAnalyticsCollector.h"

namespace {
using Payment = WheelOfFortune::Payment;

constexpr std::string_view deltaSeedKey = "WheelOfFortuneDeltaSeed", lastSpinKey = "WheelOfFortuneLastSpinDate";
constexpr int highestDeltaSeed = 50;

WheelOfFortuneRewards& Prizes() { return *WheelOfFortuneRewards::Instance(); }
WheelOfFortuneSettings& Spins() { return *WheelOfFortuneSettings::Instance(); }
WheelofFortuneAnalytics& Counters() { return *WheelofFortuneAnalytics::Instance(); }
DateTime Today() { return TimeValidation::GetCurrentTimeLocal().Date(); }

void Report(const WheelOfFortune::Win& win, Payment payment) {
    const StoreEntry& prize = *win.prize.entry;
    WheelofFortuneAnalytics& counters = Counters();
    counters.IncreaseSpinsTotal();
    if (payment == Payment::Free) counters.UsedFreeSpin();
    if (payment == Payment::StarRings) counters.PaidForSpin();
    if (win.segment == WheelOfFortuneRewards::JackpotSegment) counters.JackpotWon(prize, Prizes().GetJackpotType());
    else counters.NormalPrizeWon(prize, WheelofFortuneAnalytics::PrizeType::Normal);

    const StoreEntry& spin = *StoreContent::GetStoreEntry(WheelOfFortune::SpinStoreID);
    const int price = payment == Payment::Free ? 0 : StoreUtils::GetItemCost(spin);
    GameAnalyticsCollector::WheelSpinEvent(prize.m_identifier, price,
                                           payment == Payment::Free    ? "FreeSpin"
                                           : payment == Payment::Video ? "VideoAdSpin"
                                                                       : NameOf(spin.m_payment));
    GameAnalyticsCollector::FtueEvent("First wheel spin", "870", "Behaviour");
    AppsFlyerAnalyticsCollector::ZqDailySpinEvent(prize, price);
    AppsFlyerAnalyticsCollector::AfAchievementUnlockedEvent("spin", prize.m_identifier);
}
}

// A held video spin is used before a free one. HasFreeSpin tells what the last
// RefreshAndGetSecondsUntilFreeSpin found.
std::optional<Payment> WheelOfFortune::SpinInHand() {
    if (Spins().HasAdSpin()) return Payment::Video;
    if (Spins().HasFreeSpin() || Spins().FreebieSpinAvailable()) return Payment::Free;
    return {};
}

void WheelOfFortune::Open() {
    m_spun = false;
    Counters().Visit();
    m_deltaSeed = std::clamp(PropertyStore::GetActiveProperties().GetInt(deltaSeedKey), 0, highestDeltaSeed);
    Prizes().LayOut(int(Today().Ticks() + m_deltaSeed));
}

void WheelOfFortune::Leave() const {
    // A visit without a spin keeps the offset, so the next Open on that day repeats the normal
    // prizes. After a spin the offset moves on, and the highest one wraps round: (50 + 1) % 51 =
    // 0.
    if (m_spun) PropertyStore::Store(deltaSeedKey, (m_deltaSeed + 1) % (highestDeltaSeed + 1));
    Counters().FirstAction(WheelofFortuneAnalytics::Actions::Leave);
}

WheelOfFortune::Win WheelOfFortune::Spin(Payment payment) {
    const int segment = Prizes().PickWinningPrize();
    // Copies the prize now, because ReplacePrize changes the segment below.
    Win win{segment, Prizes().GetSegments()[segment], {}};
    StorePurchases::RequestReward(
        win.prize.entry->m_identifier, win.prize.multiplier, RewardReason::WatchVideo, StorePurchases::ShowDialog::No,
        payment == Payment::Video ? StoreReason::VideoAdForSpinReward : StoreReason::SpinReward);
    if (payment == Payment::Free) Spins().OnFreeSpinConsumed();
    if (payment == Payment::Video) Spins().OnVideoSpinConsumed();
    // Must follow the booking of the spin, since the time of the reminder depends on the spins
    // used so far.
    Spins().PlanReminder();
    // Must come before ReplacePrize: for a jackpot, GetJackpotType reads the cached jackpot, which
    // ReplacePrize draws anew.
    Report(win, payment);

    win.next = Prizes().ReplacePrize(segment);
    m_spun = true;
    PropertyStore::Store(lastSpinKey, Utilities::DateTimeToString(Today()));
    PropertyStore::SaveDelayed();
    return win;
}
