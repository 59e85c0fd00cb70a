#include "progress/stats/PlayerStats.h"
#include "common/VersionIdentifiers.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "engine/base/StartupTask.h"
#include "progress/levels/XpSystem.h"
#include "progress/stats/EnemyKill.h"
#include "progress/store/StorePurchases.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/zones/PresentZone.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/PayloadDataProvider.h"
#include "services/tuning/PlayerFacts.h"

REGISTER_TYPE(PlayerStats);

namespace {

const StartupTask answerTheServices(StartupTask::BeforeFirstScene, [] {
    PlayerFacts::Get() = {
        .level = [] { return XpSystem::NotNull() ? XpSystem::GetCurrentLevel() : 0; },
        .runs = [] { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total); },
        .runsInSession = [] { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Session); },
        .bestScore = [] { return PlayerStats::GetLongStat(PlayerStats::LongStatNames::Score_Run_Best); },
        .allowsNormalGameplay = &FTUEManager::AllowNormalGameplay};
});

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;
using enum PlayerStats::DateNames;

// Names of the statistics that count the distance and the visits in each zone. Indexed by TrackZone.
constexpr struct {
    PlayerStats::DistanceNames distance;
    PlayerStats::StatNames visitsTotal, visitsRun;
} zoneStats[] = {
    {DistanceInZone_Grass, GrassVisits_Total, GrassVisits_Run},
    {DistanceInZone_Temple, TempleVisits_Total, TempleVisits_Run},
    {DistanceInZone_Beach, BeachVisits_Total, BeachVisits_Run},
    {DistanceInZone_Verdmoor_Zone, VerdmoorZoneVisits_Total, VerdmoorZoneVisits_Run},
    {DistanceInZone_Sky, SkyVisits_Total, SkyVisits_Run},
    {DistanceInZone_Snow, SnowVisits_Total, SnowVisits_Run},
    {DistanceInZone_Mushroom, MushroomVisits_Total, MushroomVisits_Run},
};
bool HasStats(int zone) { return zone >= 0 && zone < std::ssize(zoneStats); }

template <class T> T SaturatedSum(T a, T b) {
    T sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<T>::max() : std::numeric_limits<T>::min();
}

template <class Names> void ForEach(auto visit) {
    for (const auto& [name, value] : EnumerationOf<Names>().Members()) visit(name, Names(value));
}

// Calls `visit` for each saved statistic. Statistics whose names end with "_Run" aren't saved.
template <class Names> void ForEachSaved(auto visit) {
    ForEach<Names>([&](std::string_view name, Names stat) {
        if (!name.ends_with("_Run")) visit(name, stat);
    });
}

void StoreDate(std::string_view name, DateTime date) { PropertyStore::Store(name, Utilities::DateTimeToString(date)); }

}

PlayerStats::Stats::Stats() {
    ForEach<EnemyName>([this](std::string_view, EnemyName name) {
        if (name != EnemyName::Invalid) EnemiesDefeatedInRun[int(name)] = 0;
    });
}

int PlayerStats::Stats::GetZonesVisitedRunCount() const {
    if (!PresentZone::IsLaid()) return 0;
    int count = 1;
    for (const auto& zone : zoneStats) count += m_trackedStats[int(zone.visitsRun)];
    return count;
}

void PlayerStats::IncreaseStat(StatNames stat, int amount) { Counter(stat) = SaturatedSum(Counter(stat), amount); }

void PlayerStats::IncreaseLongStat(LongStatNames stat, std::int64_t amount) {
    Counter(stat) = SaturatedSum(Counter(stat), amount);
}

void PlayerStats::ApplyStatsList(std::span<const StatNames> stats) {
    for (const StatNames stat : stats) IncreaseStat(stat, 1);
}

PlayerStats::DistanceNames PlayerStats::GetStatForZone(int zone) {
    return HasStats(zone) ? zoneStats[zone].distance : DistanceRun_Total;
}

void PlayerStats::CountZoneVisit(int zone) {
    if (HasStats(zone)) ApplyStatsList(std::array{zoneStats[zone].visitsTotal, zoneStats[zone].visitsRun});
}

void PlayerStats::UpdateMultiplier(int multiplier) {
    for (const StatNames stat : {MaxMultiplier_Run, MaxMultiplier_Session, MaxMultiplier_Total})
        Counter(stat) = std::max(Counter(stat), multiplier);
}

void PlayerStats::UpdateFinalScore(std::int64_t score) {
    Counter(Score) = score;
    Counter(ScoreTotal) = SaturatedSum(Counter(ScoreStartOfRun), score);
    Counter(Score_Run_Best) = std::max(Counter(Score_Run_Best), score);
}

std::string_view PlayerStats::ScoreToTrackEvent(std::int64_t score) {
    constexpr std::pair<int, std::string_view> marks[] = {
        {1'000'000, "Score_1m"}, {500'000, "Score_500K"}, {200'000, "Score_200K"}, {100'000, "Score_100K"},
        {50'000, "Score_50K"},   {20'000, "Score_20K"},   {10'001, "Score_10K"}};
    for (const auto& [least, name] : marks)
        if (score >= least) return name;
    return {};
}

void PlayerStats::ResetRun() {
    const auto zeroIfOfARun = [](std::string_view name, auto stat) {
        if (name.ends_with("_Run")) Counter(stat) = 0;
    };
    ForEach<StatNames>(zeroIfOfARun);
    ForEach<DistanceNames>(zeroIfOfARun);
    for (auto& [enemy, count] : GetCurrentStats().EnemiesDefeatedInRun) count = 0;
    Counter(Score) = 0;
    Counter(ScoreStartOfRun) = Counter(ScoreTotal);
    for (const DistanceNames marker :
         {DistanceLastMissedRing, DistanceLastPickedRing, DistanceChangedLane, DistanceLastBanked})
        UpdateDistanceToCurrent(marker);

    Shared<Flags>() = {};
    m_runTime = 0;
}

void PlayerStats::UpdateTimeTracking() {
    const int tenths = TruncateToInt(m_sessionTime * 10);
    SetStat(TimePlayed_Session, tenths);
    IncreaseStat(TimePlayed_Total, tenths - m_lastSessionTimeSaved);
    m_lastSessionTimeSaved = tenths;
}

int PlayerStats::GetTimePlayedTotal_Seconds() {
    if (IsNull()) return 0;
    Instance()->UpdateTimeTracking();
    return GetStat(TimePlayed_Total) / 10;
}

float PlayerStats::GetSecondsFromLastSaved() {
    return NotNull() ? float(Instance()->m_sessionTime - Instance()->m_lastSessionTimeSaved / 10.0) : 0;
}

void PlayerStats::OnStart() {
    LoadEvent::RegisterRoot(this, &PlayerStats::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &PlayerStats::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("MainMenuActive", this, &PlayerStats::Event_MainMenuActive);
    EventDispatch::RegisterInterest("TrustedTimeChanged", this, &PlayerStats::Event_TrustedTimeChanged);
}

void PlayerStats::Event_OnGameDataSaveRequest() {
    UpdateTimeTracking();
    const auto store = [](std::string_view name, auto stat) { PropertyStore::Store(name, Counter(stat)); };
    ForEachSaved<StatNames>(store);
    ForEach<LongStatNames>(store);
    ForEachSaved<DistanceNames>(
        [](std::string_view name, DistanceNames distance) { PropertyStore::Store(name, GetDistance(distance)); });
    ForEach<DateNames>([](std::string_view name, DateNames date) {
        StoreDate(name, date == LastDayPlayed || date == LastDayNotPlayed ? GetDate(date).Date() : GetDate(date));
    });
    PropertyStore::Store(PropertyStore_VersionID, VersionIdentifiers::Version);
    m_needsSave = false;
}

void PlayerStats::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    LoadCounters(properties);
    LoadDates(properties);
    IncreaseStat(NumberOfSessions_Total, 1);
    LoadInstallation(properties);
}

// Reads the statistics from the save. A negative value means that the save is damaged, so it becomes 0.
void PlayerStats::LoadCounters(const ActiveProperties& properties) {
    ForEachSaved<StatNames>([&](std::string_view name, StatNames stat) {
        Counter(stat) = name.ends_with("_Session") ? 0 : std::max(properties.GetInt(name), 0);
    });
    ForEach<LongStatNames>([&](std::string_view name, LongStatNames stat) {
        Counter(stat) = std::max<std::int64_t>(properties.GetLong(name), 0);
    });
    ForEachSaved<DistanceNames>([&](std::string_view name, DistanceNames distance) {
        const float metres = properties.GetFloat(name);
        Counter(distance) = !name.ends_with("_Session") && std::isfinite(metres) ? std::max(metres, 0.0f) : 0;
    });
}

void PlayerStats::LoadDates(const ActiveProperties& properties) {
    const DateTime yesterday = DateTime::LocalNow().AddDays(-1).Date();
    const DateTime starterPack =
        GetStat(NumberOfSessions_Total) == 0 ? TimeValidation::GetCurrentTimeLocal() : DateTime::Min();
    ForEach<DateNames>([&](std::string_view name, DateNames date) {
        SetDate(date, properties.TryGetDateTime(name).value_or(date == StarterPackDate ? starterPack : yesterday));
    });
    Event_TrustedTimeChanged();
}

// Dates more than a day in the future come from a wrong clock. Sets them to now.
void PlayerStats::Event_TrustedTimeChanged() {
    const DateTime now = TimeValidation::GetCurrentTimeLocal();
    ForEach<DateNames>([now](std::string_view, DateNames date) {
        SetDate(date, TimeValidation::Believable(GetDate(date), now.AddDays(1), now));
    });
}

void PlayerStats::LoadInstallation(const ActiveProperties& properties) {
    const bool isNewPlayer = properties.freshSavegame && GetStat(NumberOfSessions_Total) < 2;
    const std::string version = properties.GetString(PropertyStore_VersionID);
    const bool isUpdate = !properties.freshSavegame && version != VersionIdentifiers::Version;
    if (properties.freshSavegame || isUpdate) m_needsSave = true;
    if (isUpdate) GameAnalyticsCollector::UpdateEvent(version);

    const DateTime installed =
        isNewPlayer ? TimeValidation::GetCurrentTimeUtc()
                    : properties.TryGetDateTime(PropertyStore_FirstInstallDate).value_or(DateTime::UnixEpoch());
    if (isNewPlayer) StoreDate(PropertyStore_FirstInstallDate, installed);
    PayloadDataProvider::Get().FirstInstallDate = installed.UnixMilliseconds();
    PayloadDataProvider::Get().IsInstallDateSet = true;
    if (isNewPlayer) GameAnalyticsCollector::NewPlayerEvent();
}

void PlayerStats::Event_MainMenuActive() {
    if (std::exchange(m_needsSave, false)) PropertyStore::SaveDelayed();
}

void PlayerStats::CheckPendingGooglePlayReward() {
    if (!std::exchange(m_pendingGooglePlayReward, false) || GetStat(RegisteredGooglePlay) != 0) return;
    SetStat(RegisteredGooglePlay, 1);
    m_displayGooglePlayReward = true;
}

void PlayerStats::OnUpdate() {
    if (std::exchange(m_displayGooglePlayReward, false))
        StorePurchases::RequestReward("single_star_reward", 1, RewardReason::GooglePlayLogin,
                                      StorePurchases::ShowDialog::Yes, "Google+ Reward");
    // A minimised game runs on, but nobody plays.
    if (!World::IsPaused()) m_sessionTime += Clock::UnscaledFrameTime();
}
