#include "menus/scores/HighScorePopulator.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/layout/Layout.h"
#include "progress/stats/PlayerStats.h"
#include "run/score/LeaderboardDummyDataSO.h"
#include "services/social/Community.h"
#include "services/social/LeaderBoardEntryConnection.h"

REGISTER_TYPE(HighScorePopulator);

namespace {

constexpr double longestWaitSeconds = 1;

}

void HighScorePopulator::OnCreate() {
    using Self = HighScorePopulator;
    EventDispatch::RegisterInterest("LeaderboardRequestComplete", this, &Self::Event_LeaderboardRequestComplete);
    EventDispatch::RegisterInterest("LeaderboardCacheComplete", this, &Self::Event_LeaderboardCacheComplete);
    EventDispatch::RegisterInterest("CacheLeaderboard", this, &Self::Event_CacheLeaderboard);
    EventDispatch::RegisterInterest("OnGameCenterLogin", this, &Self::Event_OnGameCenterLogin);
}

void HighScorePopulator::OnEnable() {
    MakeRows();
    m_showThrobber = true;
    if (const auto& cached = LeaderboardPopulator::cachedEntries(); cached && !Internet::ConnectionAvailable())
        return Event_LeaderboardRequestComplete({}, *cached);
    if (!Internet::ConnectionAvailable() || !Community::IsAuthenticated()) return PopulateHighScoreEntries();
    RequestLeaderboardEntries();
    Community::Instance()->CacheLeaderboards(m_entriesToShow);
    StartRoutine(CallAfter(RealSeconds(longestWaitSeconds), [this] { StopWaiting(); }));
}

// If the list is still waiting for an answer from the platform, fills it with the player's score and invented rivals.
void HighScorePopulator::StopWaiting() {
    if (Active() && m_showThrobber) PopulateHighScoreEntries();
}

void HighScorePopulator::MakeRows() {
    for (int index = int(m_panelEntries.size()); index < m_entriesToShow; ++index) {
        LeaderBoardEntryConnection& row = CopyOf(*m_entryTemplate, Ref<Object>(GetObject()));
        row.GetObject().SetName(fmt::format("LB Entry {:03}", index));
        row.GetObject().SetActive(false);
        m_panelEntries.push_back(row);
    }
}

void HighScorePopulator::HideRows() {
    for (const Ref<LeaderBoardEntryConnection> row : m_panelEntries)
        if (row) row->GetObject().SetActive(false);
}

void HighScorePopulator::PopulateHighScoreEntries() {
    MakeRows();
    HideRows();
    const Entries board = leaderboardDummyData->GenerateProcessedEntries();
    m_showThrobber = false;
    snapToIndex = -1;

    int skipped = 0;
    for (int index = 0; index < std::min(std::ssize(board), std::ssize(m_panelEntries)); ++index) {
        const Leaderboards::Entry& entry = board[index];
        if (entry.m_score < 1) {
            ++skipped;
            continue;
        }
        SetEntryContent(entry.m_rank + skipped, entry, *m_panelEntries[index], m_defaultAvatar);
        m_panelEntries[index]->GetObject().SetActive(true);
        if (entry.m_playersRank) snapToIndex = index;
    }
    if (m_emptyBoardContent) m_emptyBoardContent->SetActive(std::ssize(board) <= m_maximumEntriesForEmptyContent);
    PlayerStats::SetStat(PlayerStats::StatNames::LeaderBoard_Size, int(board.size()));
    PlayerStats::SetStat(PlayerStats::StatNames::LeaderBoard_Rank, snapToIndex < 0 ? 0 : board[snapToIndex].m_rank);
}

void HighScorePopulator::SetEntryContent(int rank, const Leaderboards::Entry& entry, LeaderBoardEntryConnection& row,
                                         Ref<Texture> defaultAvatar) {
    row.m_playerName = entry.m_user;
    row.m_scoreShow = entry.m_score != -1;
    if (row.m_scoreShow) row.m_playerScore = LanguageUtils::FormatNumber(entry.m_score);
    row.m_rank = rank == -1 ? "" : row.m_scoreShow ? std::to_string(rank) : "?";
    row.m_playerAvatar = entry.m_avatar ? entry.m_avatar : defaultAvatar;
    row.m_playerEntry = entry.m_playersRank;
    row.m_isFirst = row.m_rank == "1";
    row.m_isSecond = row.m_rank == "2";
    row.m_isThird = row.m_rank == "3";
    row.m_useTextRank = !row.m_isFirst && !row.m_isSecond && !row.m_isThird;
}

// Scrolls the player's row to the middle, as far as the ends of the list allow.
void HighScorePopulator::OnLateUpdate() {
    if (snapToIndex < 0) return;
    const Object& row = m_panelEntries[std::exchange(snapToIndex, -1)]->GetObject();
    Layout::AllNow();
    Rectangle& content = Rectangle::Of(*this);
    const float depth = -row.LocalPosition().y, height = viewport->Height();
    content.SetAnchoredPosition(
        {content.AnchoredPosition().x, Clamp(depth - height / 2, 0, std::max(content.Height() - height, 0.0f))});
}

void HighScorePopulator::RequestLeaderboardEntries() {
    EventDispatch::GenerateEvent("RequestLeaderboard", NameOf(Leaderboards::Types::zqHighestScore));
}

void HighScorePopulator::Event_LeaderboardRequestComplete(std::string_view, const Entries&) {
    if (!Active()) return;
    PopulateHighScoreEntries();
    EventDispatch::GenerateEvent("OnLeaderboardPopulated");
}

void HighScorePopulator::Event_LeaderboardCacheComplete(std::string_view, bool) {
    if (Active()) RequestLeaderboardEntries();
}

void HighScorePopulator::Event_OnGameCenterLogin() { Community::Instance()->CacheLeaderboards(); }
