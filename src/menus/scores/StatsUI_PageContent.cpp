#include "menus/scores/StatsUI_PageContent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "progress/levels/XpSystem.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(StatsUI_PageContent);

namespace {

std::string Count(PlayerStats::StatNames stat) { return LanguageUtils::FormatNumber(PlayerStats::GetStat(stat)); }

std::string Metres(PlayerStats::DistanceNames distance) {
    const auto whole = TruncateToInt<std::int64_t>(PlayerStats::GetDistance(distance));
    return LanguageUtils::FormatNumber(whole) + " " + StringTable::GetString("STATS_DISTANCE"_text);
}

TimeSpan PlayedTime() {
    const double tenths = PlayerStats::GetStat(PlayerStats::StatNames::TimePlayed_Total);
    return TimeSpan::FromSeconds(tenths / 10 + std::trunc(PlayerStats::GetSecondsFromLastSaved()));
}

}

void StatsUI_PageContent::OnCreate() {
    MenuRoot::OnCreate();
    StringTable::StringsTableHandlers() += Bind<&StatsUI_PageContent::RefreshUI>(this);
}

void StatsUI_PageContent::RefreshUI() {
    if (IsShowing()) Refresh();
}

void StatsUI_PageContent::Refresh() {
    using enum PlayerStats::StatNames;
    m_bestScore = LanguageUtils::FormatNumber(PlayerStats::GetLongStat(PlayerStats::LongStatNames::Score_Run_Best));
    m_bestRunDistance = Metres(PlayerStats::DistanceNames::Distance_Run_Best);
    m_bestRingsBanked = Count(RingsBanked_Run_Best);
    m_bestRingStreaks = Count(RingStreaks_Run_Best);
    m_bestEnemiesKilled = Count(Enemies_Run_Best);
    m_bestEnemyCombo = Count(EnemyStreaks_Run_Best);

    m_totalRuns = Count(NumberOfRuns_Total);
    m_totalRingsCollected = Count(RingsCollected_Total);
    m_totalDistance = Metres(PlayerStats::DistanceNames::DistanceRun_Total);
    m_totalXP = XpSystem::XpAmount();
    SetPlayedTime();
}

void StatsUI_PageContent::SetPlayedTime() { m_totalTimePlayed = PlayedTimeText(PlayedTime()); }

Routine StatsUI_PageContent::FollowPlayedTime() {
    for (;;) {
        const int shown = PlayedTime().Minutes();
        co_await Until([&] { return PlayedTime().Minutes() != shown; });
        SetPlayedTime();
    }
}

std::string StatsUI_PageContent::PlayedTimeText(TimeSpan played) {
    if (played.Days() > 0) return StringTable::Format("STATS_TIME_DAYS_HOURS"_text, played.Days(), played.Hours());
    if (played.Hours() > 0)
        return StringTable::Format("STATS_TIME_MINUTES_HOURS"_text, played.Hours(), played.Minutes());
    return StringTable::Format("STATS_TIME_MINUTES"_text, played.Minutes());
}
