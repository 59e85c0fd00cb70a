#include "run/score/LeaderboardDummyDataSO.h"
#include "common/localisation/StringTable.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(LeaderboardDummyDataSO);

std::vector<Leaderboards::Entry> LeaderboardDummyDataSO::GenerateProcessedEntries() const {
    std::vector<Leaderboards::Entry> board = defaultOfflineEntries;
    for (Leaderboards::Entry& rival : board) rival.m_user = StringTable::GetString(rival.m_user);
    if (ScoreTracker::HighScore() >= 1) {
        Leaderboards::Entry& own = board.emplace_back();
        own.m_valid = own.m_playersRank = true;
        own.m_user = StringTable::GetString("LEADERBOARD_LOCALPLAYER_ME"_text);
        own.m_score = ScoreTracker::HighScore();
        own.m_source = Leaderboards::ProfileSource::DummyData;
    }
    std::ranges::stable_sort(board, std::greater(), &Leaderboards::Entry::m_score);
    for (int place = 0; place < std::ssize(board); ++place) board[place].m_rank = place + 1;
    return board;
}
