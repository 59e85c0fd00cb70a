#pragma once

#include <vector>

#include "core/Engine.h"

namespace engine {
class ScrollView;
class Texture;
}
class LeaderBoardEntryConnection;

// Lists the player's own best runs, once the list has finished opening. It stands on the content of the list.
class OfflineHighScorePopulator : public Component {
public:
    void PopulateHighScoreEntries();
    void OnScaleTransitionFinished() { m_transitionFinished = true; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine FillOnceOpen();
    LeaderBoardEntryConnection& Row(int index); // made if it is the first use

    // Authored
    Ref<LeaderBoardEntryConnection> m_entryTemplate;
    Ref<Texture> m_defaultAvatar;
    Ref<ScrollView> m_scrollRect;

    std::vector<Ref<LeaderBoardEntryConnection>> m_highScoreEntries;
    bool m_transitionFinished = false;

    DESCRIBE(OfflineHighScorePopulator, Component, m_entryTemplate, m_defaultAvatar, m_scrollRect,
             OnScaleTransitionFinished)
};
