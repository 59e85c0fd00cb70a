/*
 * Counts free and video spins in a sliding time window and keeps the wheel's state in the save.
 * Loading fills the state, server game data sets the limits, and a save request writes the state
 * back, including the weights and the jackpot that WheelOfFortuneRewards holds.
 * RefreshAndGetSecondsUntilFreeSpin works out the flags for free spins and the countdown. Booking
 * a spin changes the record but not HasFreeSpin, so a refresh, such as the one in PlanReminder,
 * has to follow.
 */
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "progress/store/StoreUtils.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/platform/notifications/LocalNotificationManager.h"

REGISTER_TYPE(WheelOfFortuneSettings);

namespace {
constexpr std::string_view recordKey = "WOFPropertyContainer", adSpinKey = "WOFHasWatchedAdAndFreeSpinAvailable",
                           adCountKey = "CanWatchAdNum", adDateKey = "WheelOfFortuneLastAdWatchDate",
                           weightingsKey = "WheelOfFortuneSegmentWeightings",
                           jackpotKey = "WheelOfFortuneCachedJackpotData";
constexpr int mostVideosADay = 5;

DateTime Now() { return TimeValidation::GetCurrentTimeUtc(); }
}

void WheelOfFortuneSettings::WOFPropertySettings::OnBeforeWriting() {
    // The list can still hold the texts of the previous load or save.
    m_freeSpinDatesSerialised.clear();
    for (const DateTime date : m_freeSpinDates)
        m_freeSpinDatesSerialised.emplace_back(TimeUtils::DateTimeToString(date));
    m_weightingStartDateSerialised = TimeUtils::DateTimeToString(m_weightingStartDate);
}

void WheelOfFortuneSettings::WOFPropertySettings::OnAfterReading() {
    // A text that can't be parsed still adds an entry, with a default date. The dates are
    // appended, so the list must start out empty.
    for (const std::string& text : m_freeSpinDatesSerialised)
        m_freeSpinDates.push_back(TimeUtils::DateTimeFromString(text).value_or(DateTime()));
    m_weightingStartDate = TimeUtils::DateTimeFromString(m_weightingStartDateSerialised).value_or(DateTime());
}

void WheelOfFortuneSettings::OnStart() {
    LoadEvent::RegisterInterest(this, &WheelOfFortuneSettings::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this,
                                    &WheelOfFortuneSettings::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &WheelOfFortuneSettings::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("OnEventAwarded", this, &WheelOfFortuneSettings::Event_OnEventAwarded,
                                    EventDispatch::Priority::Highest);
}

// Returns 0 if a free or video spin is ready, otherwise the seconds until the oldest free spin
// leaves the window. The flags are cleared first, so an early return leaves those not yet worked
// out false.
float WheelOfFortuneSettings::RefreshAndGetSecondsUntilFreeSpin() {
    m_hasFreeSpin = m_canWatchAdForFreeSpin = m_countdownActive = false;
    if (m_hasAdSpin) return 0;
    const int freeSpins = m_gameDataWheelOfFortune.nrFreeSpinsInTimeWindow;
    if (freeSpins <= 0 && m_gameDataWheelOfFortune.nrAdSpinsInTimeWindow <= 0) return -1;
    if (!TimeValidation::TrustedTime()) return -1;

    UpdateSerialisedData();
    const std::vector<DateTime>& spins = m_wofPropertySettings.m_freeSpinDates;
    m_hasFreeSpin = std::ssize(spins) < freeSpins;
    if (m_hasFreeSpin) return 0;
    m_canWatchAdForFreeSpin = m_wofPropertySettings.m_nrVideoAdSpinsRemaining > 0;
    if (spins.empty()) return -1; // there are no free spins at present
    m_countdownActive = true;
    // With two free spins per 24 hours, used at 08:00 and 12:00, the result at 20:00 is 12 hours,
    // or 43200 seconds.
    return float((std::ranges::min(spins) + Window() - Now()).TotalSeconds());
}

void WheelOfFortuneSettings::UpdateSerialisedData() {
    const DateTime now = Now();
    WOFPropertySettings& record = m_wofPropertySettings;
    // Keep dates that are up to a day ahead. Otherwise, setting the clock back and forth would give another free spin.
    for (DateTime& spin : record.m_freeSpinDates) spin = TimeValidation::Believable(spin, now.AddDays(1), now);
    std::erase_if(record.m_freeSpinDates, [&](DateTime spin) { return now - spin > Window(); });

    record.m_weightingStartDate = TimeValidation::Believable(record.m_weightingStartDate, now);
    // The weights go back to their defaults once a window has passed. The next window starts at
    // this refresh, not at the end of the old one.
    if (now - record.m_weightingStartDate < Window()) return;
    record.m_weightingStartDate = now;
    WheelOfFortuneRewards::Instance()->ResetWeightings();
}

void WheelOfFortuneSettings::OnSpinConsumed(bool watchedAd) {
    WOFPropertySettings& record = m_wofPropertySettings;
    // The first spin booked here only sets the flag: exchange returns the old value, false, so
    // neither a video spin nor a dated free spin is used up.
    if (!std::exchange(record.m_consumedFreeSpin, true)) return;
    if (watchedAd) {
        m_hasAdSpin = false;
        --record.m_nrVideoAdSpinsRemaining;
        return;
    }
    record.m_freeSpinDates.push_back(Now());
    // Using the last free spin of the window refills the video allowance. With limits of two free
    // and three video spins, the first dated spin leaves the allowance alone and the second sets
    // it to three.
    if (std::ssize(record.m_freeSpinDates) >= m_gameDataWheelOfFortune.nrFreeSpinsInTimeWindow)
        record.m_nrVideoAdSpinsRemaining = m_gameDataWheelOfFortune.nrAdSpinsInTimeWindow;
}

int& WheelOfFortuneSettings::VideosToday() {
    // Resets before handing out the reference, so an increment on a new day starts from 0.
    if (m_videoReset.IsDue()) m_canWatchAdNum = 0;
    return m_canWatchAdNum;
}

bool WheelOfFortuneSettings::CanWatchAdForFreeSpin() {
    // The daily limit applies on top of the allowance per window: after five videos in a day, a
    // sixth is refused.
    return m_canWatchAdForFreeSpin && VideosToday() < mostVideosADay && !StoreUtils::IsStoreBusy() &&
           RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}

void WheelOfFortuneSettings::Event_OnEventAwarded(const StoreEntry* entry) {
    if (!entry || entry->m_identifier != VideoStoreID) return;
    m_hasAdSpin = true;
    m_canWatchAdForFreeSpin = false;
    ++VideosToday();
    PropertyStore::SaveDelayed();
    PlanReminder();
}

void WheelOfFortuneSettings::PlanReminder() {
    using Notifications = LocalNotificationManager;
    constexpr auto type = Notifications::LocalNotificationType::WheelOfFortuneFreeSpinAvailable;
    const float seconds = RefreshAndGetSecondsUntilFreeSpin();
    Notifications& notifications = *ProcessManager::GetSystem<Notifications>();
    // Covers a spin that is ready (0) and the lack of a countdown (-1).
    if (seconds <= 0) return notifications.RemoveNotification(type);
    notifications.RequestClientDataNotification(type, DateTime::UtcNow().AddSeconds(seconds), DateTime::Min(),
                                                Notifications::ExistingNotificationReplacement::Always);
}

void WheelOfFortuneSettings::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server) m_gameDataWheelOfFortune = gameData.WheelOfFortune();
}

void WheelOfFortuneSettings::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_canWatchAdNum = properties.GetInt(adCountKey);
    // The save holds the day before the reset: a saved Monday gives a reset on Tuesday, and saving
    // subtracts that day again.
    m_videoReset = DailyReset(properties.GetDateTime(adDateKey).Date().AddDays(1));

    // Drops the state of an earlier load, to which OnAfterReading would otherwise append its
    // dates.
    m_wofPropertySettings = {};
    if (properties.DoesPropertyExist(recordKey))
        if (const Result<> read = JSONRecord::ReadInto(m_wofPropertySettings, properties.GetString(recordKey)); !read)
            QVOutput::LogError("{} cannot be read: {}", recordKey, read.error());
    m_hasAdSpin = properties.GetBool(adSpinKey);
    WheelOfFortuneRewards::Instance()->LoadPrizeWeightings(properties.GetString(weightingsKey));
    WheelOfFortuneRewards::Instance()->LoadJackpot(properties.GetString(jackpotKey));
}

void WheelOfFortuneSettings::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(adSpinKey, m_hasAdSpin);
    PropertyStore::Store(weightingsKey, WheelOfFortuneRewards::Instance()->SavePrizeWeightingsAsString());
    PropertyStore::Store(jackpotKey, WheelOfFortuneRewards::Instance()->SaveJackpot());
    // Going through VideosToday keeps a count from an earlier day out of the save.
    PropertyStore::Store(adCountKey, VideosToday());
    PropertyStore::Store(adDateKey, Utilities::DateTimeToString(m_videoReset.Time().AddDays(-1)));
    StoreRecord(recordKey, m_wofPropertySettings);
}
