#include "run/score/LeaderboardDummyDataSO.h"

#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(LeaderboardDummyDataSO);

namespace {

using Entry = Leaderboards::Entry;

using Board = std::vector<Entry>;

constexpr std::string_view unchallengedSinceKey = "UnchallengedSinceDay"; // 0 while a rival is just ahead

std::string ScoreKey(const Entry& rival) { return "Score_" + rival.m_user; }
bool IsAhead(const Entry& rival) { return rival.m_score > ScoreTracker::HighScore(); }

// Whether a rival is just ahead of the player. Always true below the top places, where the authored scores lie close.
bool IsChallenged(const Board& rivals) {
    constexpr int topPlaces = 3;
    constexpr double justAhead = 1.5; // times the player's best score
    const auto ahead = std::ranges::count_if(rivals, &IsAhead);
    return ahead >= topPlaces ||
           (ahead > 0 && double(rivals[ahead - 1].m_score) <= justAhead * double(ScoreTracker::HighScore()));
}

// Lets one of the next three rivals behind the player pass him. Which one, and by how much, depends on the day.
void Improve(Board& rivals, int day) {
    constexpr int candidates = 3, leastLead = 3, leads = 6; // percent
    const auto behind = std::ranges::find_if_not(rivals, &IsAhead);
    if (behind == rivals.end()) return;
    Entry& rival = behind[day % std::min<std::ptrdiff_t>(candidates, rivals.end() - behind)];
    rival.m_score = (ScoreTracker::HighScore() * (100 + leastLead + day % leads) / 10'000 + 1) * 100;
    PropertyStore::Store(ScoreKey(rival), rival.m_score);
}

}

Board LeaderboardDummyDataSO::Rivals() const {
    Board rivals = defaultOfflineEntries;
    for (Entry& rival : rivals)
        rival.m_score = std::max(rival.m_score, PropertyStore::GetActiveProperties().GetLong(ScoreKey(rival)));
    std::ranges::stable_sort(rivals, std::greater(), &Entry::m_score);
    if (m_daysUntilAnswer > 0 && ScoreTracker::HighScore() > 0) AnswerIfDue(rivals);
    return rivals;
}

// Counts the days from the first time that the board is shown without a rival just ahead, so the player keeps a new
// place for a while.
void LeaderboardDummyDataSO::AnswerIfDue(Board& rivals) const {
    const int today = int(TimeValidation::GetCurrentTimeLocal().Ticks() / TimeSpan::ticksPerDay);
    const int saved = PropertyStore::GetActiveProperties().GetInt(unchallengedSinceKey);
    int since = IsChallenged(rivals) ? 0 : saved == 0 ? today : std::min(saved, today);
    if (since != 0 && today - since >= m_daysUntilAnswer) {
        Improve(rivals, today);
        since = 0;
    }
    if (since == saved) return;
    PropertyStore::Store(unchallengedSinceKey, since);
    PropertyStore::SaveDelayed();
}

std::vector<Leaderboards::Entry> LeaderboardDummyDataSO::GenerateProcessedEntries() const {
    std::vector<Leaderboards::Entry> board = Rivals();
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
