#include "progress/rewards/StarRingsRewards.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreReason.h"
#include "progress/wallets/RingStorage.h"

namespace {
using Stat = PlayerStats::StatNames;

// One row for each StarRingsRewards::Reason. The player gets a star ring when the statistic `counter` equals `dueAt`.
constexpr struct {
    Stat counter;
    int dueAt;
    const char* reason;
} gifts[] = {
    {Stat::TimesBragged_Total, 1, StoreReason::Brag},
    {Stat::NumberOfSessions_Total, 2, StoreReason::Return},
    {Stat::FirstLeaderboardRewarded, 0, StoreReason::Leaderboard},
    {Stat::HighScoreRewarded, 0, StoreReason::Highscore},
};
}

Listeners<StarRingsRewards::Reason>& StarRingsRewards::OnReward() { return Shared<Listeners<Reason>>(); }

bool StarRingsRewards::Reward(Reason reason) {
    if (std::size_t(reason) >= std::size(gifts)) return false;
    const auto& gift = gifts[int(reason)];
    if (PlayerStats::GetStat(gift.counter) != gift.dueAt) return false;
    // A gift with `dueAt` 0 is given while its counter is 0. Set the counter to 1, so that the player gets the gift
    // only once.
    if (gift.dueAt == 0) PlayerStats::SetStat(gift.counter, 1);

    OnReward()(reason);
    PlayerStats::IncreaseStat(Stat::StarRingsEarned_Total, 1);
    RingStorage::AwardStarRings(1, gift.reason);
    return true;
}
