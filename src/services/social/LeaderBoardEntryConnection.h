#pragma once

#include "core/Engine.h"
#include "engine/graphics/assets/Texture.h"

// Contents of one row of a leaderboard. The leaderboard page sets these members, and the widgets of the row show them.
class LeaderBoardEntryConnection : public Component {
public:
    std::string m_playerName = "placeholderName", m_playerScore = "999999", m_rank = "99";
    Ref<Texture> m_playerAvatar;
    bool m_scoreShow = true, m_playerEntry = false;
    bool m_isFirst = false, m_isSecond = false, m_isThird = false, m_useTextRank = false;

    DESCRIBE(LeaderBoardEntryConnection, Component, m_playerName, m_playerScore, m_rank, m_playerAvatar, m_scoreShow,
             m_playerEntry, m_isFirst, m_isSecond, m_isThird, m_useTextRank)
};
