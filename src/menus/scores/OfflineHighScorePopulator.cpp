#include "menus/scores/OfflineHighScorePopulator.h"
#include "common/localisation/StringTable.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/ScrollView.h"
#include "menus/scores/HighScorePopulator.h"
#include "run/score/ScoreTracker.h"
#include "services/social/LeaderBoardEntryConnection.h"
#include "services/social/OfflineLeaderboard.h"

REGISTER_TYPE(OfflineHighScorePopulator);

void OfflineHighScorePopulator::OnEnable() {
    m_transitionFinished = false;
    StartRoutine(FillOnceOpen());
}

void OfflineHighScorePopulator::OnDisable() {
    for (const Ref<LeaderBoardEntryConnection> row : m_highScoreEntries)
        if (row) row->GetObject().SetActive(false);
}

Routine OfflineHighScorePopulator::FillOnceOpen() {
    co_await NextFrame();
    co_await Until([this] { return m_transitionFinished; });
    PopulateHighScoreEntries();
}

LeaderBoardEntryConnection& OfflineHighScorePopulator::Row(int index) {
    if (index == std::ssize(m_highScoreEntries)) {
        m_highScoreEntries.push_back(CopyOf(*m_entryTemplate, Ref<Object>(GetObject())));
        m_highScoreEntries.back()->GetObject().SetName(fmt::format("Offline LB Entry {:03}", index));
    }
    return *m_highScoreEntries[index];
}

// Lists the player's best scores. Highlights the score of the last run, and scrolls to it.
void OfflineHighScorePopulator::PopulateHighScoreEntries() {
    const std::vector<std::int64_t> scores = OfflineLeaderboard::Instance()->HighScores();
    const int count = int(scores.size());
    const int lastRun = int(std::ranges::find(scores, ScoreTracker::CurrentScore()) - scores.begin());
    for (int index = 0; index < count; ++index) {
        Leaderboards::Entry entry;
        entry.m_user = StringTable::GetString("LEADERBOARD_LOCALPLAYER_ME"_text);
        entry.m_score = scores[index];
        entry.m_playersRank = index == lastRun;
        HighScorePopulator::SetEntryContent(index + 1, entry, Row(index), m_defaultAvatar);
        Row(index).GetObject().SetActive(true);
    }
    if (lastRun < count) m_scrollRect->SetPosition(Axis::Vertical, Clamp01(float(lastRun) / (float(count + 1) / 2)));
}
