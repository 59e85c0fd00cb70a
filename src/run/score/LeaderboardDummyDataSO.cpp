#include "run/score/LeaderboardDummyDataSO.h"

#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(LeaderboardDummyDataSO);

namespace {

using Entry = Leaderboards::Entry;

using Board = std::vector<Entry>;

// Key in the save file. Stores the day since which the player has had no serious rival (see IsChallenged), or 0 while
// there is such a rival.
constexpr std::string_view unchallengedSinceKey = "UnchallengedSinceDay";

std::string ScoreKey(const Entry& rival) { return "Score_" + rival.m_user; }
bool IsAhead(const Entry& rival) { return rival.m_score > ScoreTracker::HighScore(); }

// True if a rival's score is slightly better than the player's, or if at least three rivals are ahead, however far.
bool IsChallenged(const Board& rivals) {
    constexpr int topPlaces = 3;
    // A rival's score counts as slightly better if it is at most 1.5 times the player's score.
    constexpr double justAhead = 1.5;
    const auto ahead = std::ranges::count_if(rivals, &IsAhead);
    return ahead >= topPlaces ||
           (ahead > 0 && double(rivals[ahead - 1].m_score) <= justAhead * double(ScoreTracker::HighScore()));
}

// Lets one of the three rivals behind the player overtake: the rival gets a slightly better score. `day` decides which
// rival, and how much better the score is.
void Improve(Board& rivals, int day) {
    // The rival is one of 3 candidates. The rival's lead over the player is one of 6 values: about 3, 4, 5, 6, 7 or 8
    // percent.
    constexpr int candidates = 3, leastLead = 3, leads = 6;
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
