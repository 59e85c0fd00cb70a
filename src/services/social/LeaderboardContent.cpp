#include "services/social/LeaderboardContent.h"
#include "common/events/EventDispatch.h"

LeaderboardContent::LeaderboardContent() {
    using Self = LeaderboardContent;
    constexpr auto first = EventDispatch::Priority::Highest;
    EventDispatch::RegisterInterest("PostLeaderboardScore", this, &Self::Event_PostLeaderboardScore, first);
    EventDispatch::RegisterInterest("RequestLeaderboardDisplay", this, &Self::Event_RequestLeaderboardDisplay, first);
}

void LeaderboardContent::Event_PostLeaderboardScore(Leaderboards::Types type, std::int64_t score) {
    SocialPlatformApi& platform = SocialPlatformApi::Active();
    if (!platform.localUser().authenticated) return;
    Shared<Posted>()[type] = {true, platform.localUser().userName, score};
    platform.ReportScore(score, NameOf(type), {});
}

void LeaderboardModifier::UpdateLeaderboardData(Leaderboards::Types type, std::span<Leaderboards::Entry> rows) {
    const LeaderboardContent::LastPostedData posted = LeaderboardContent::GetLastPostedData(type);
    if (!SocialPlatformApi::Active().localUser().authenticated || !posted.m_valid) return;
    const auto own = std::ranges::find(rows, true, &Leaderboards::Entry::m_playersRank);
    if (own == rows.end() || own->m_user != posted.m_user || own->m_score >= posted.m_score) return;

    own->m_score = posted.m_score;
    std::ranges::stable_sort(rows, std::greater(), &Leaderboards::Entry::m_score);
    for (int rank = 0; Leaderboards::Entry & row : rows) row.m_rank = ++rank;
}
