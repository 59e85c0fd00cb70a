#pragma once

#include "core/Engine.h"
#include "services/social/LeaderboardPopulator.h"
#include <optional>
#include <vector>

namespace engine {
class Rectangle;
}
class LeaderBoardEntryConnection;
class LeaderboardDummyDataSO;

// Fills the leaderboard with invented rivals and the player's best score, and scrolls to the player. Lives on the
// content object of the list.
class HighScorePopulator : public Component {
public:
    using Entries = LeaderboardPopulator::Entries;

    static void SetEntryContent(int rank, const Leaderboards::Entry& entry, LeaderBoardEntryConnection& row,
                                Ref<Texture> defaultAvatar);

    void PopulateHighScoreEntries();
    void RequestLeaderboardEntries();
    Ref<Object> EnableControlParent() const { return m_enableControlParent; }
    void SetEnableControlParent(Ref<Object> parent) { m_enableControlParent = parent; }
    void DeActivate() { m_enableControlParent->SetActive(false); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override { HideRows(); }

private:
    void MakeRows();
    void HideRows();
    void StopWaiting();
    void Event_LeaderboardRequestComplete(std::string_view leaderboard, const Entries& entries);
    void Event_LeaderboardCacheComplete(std::string_view leaderboard, bool loaded);
    void Event_CacheLeaderboard(const Leaderboards::Request&) { StopWaiting(); }
    void Event_OnGameCenterLogin();

    Ref<LeaderboardDummyDataSO> leaderboardDummyData;
    Ref<LeaderBoardEntryConnection> m_entryTemplate;
    int m_entriesToShow = 11;
    Ref<Texture> m_defaultAvatar;
    Ref<Rectangle> viewport;
    Ref<Object> m_emptyBoardContent; // may be null
    int m_maximumEntriesForEmptyContent = 4;
    Ref<Object> m_enableControlParent;

    std::vector<Ref<LeaderBoardEntryConnection>> m_panelEntries;
    int snapToIndex = -1;
    bool m_showThrobber = false;

    DESCRIBE(HighScorePopulator, Component, leaderboardDummyData, m_entryTemplate, m_entriesToShow, m_defaultAvatar,
             viewport, m_emptyBoardContent, m_maximumEntriesForEmptyContent, m_enableControlParent, m_showThrobber,
             DeActivate)
};
