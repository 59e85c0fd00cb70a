#pragma once

#include "core/Engine.h"
#include <vector>

namespace engine {
class ScrollView;
class Texture;
}
class LeaderBoardEntryConnection;

// Lists the player's own best scores, once the list's opening animation has finished. Lives on the content object of
// the list.
class OfflineHighScorePopulator : public Component {
public:
    void PopulateHighScoreEntries();
    void OnScaleTransitionFinished() { m_transitionFinished = true; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine FillOnceOpen();
    LeaderBoardEntryConnection& Row(int index); // creates the row if it doesn't exist yet

    Ref<LeaderBoardEntryConnection> m_entryTemplate;
    Ref<Texture> m_defaultAvatar;
    Ref<ScrollView> m_scrollRect;

    std::vector<Ref<LeaderBoardEntryConnection>> m_highScoreEntries;
    bool m_transitionFinished = false;

    DESCRIBE(OfflineHighScorePopulator, Component, m_entryTemplate, m_defaultAvatar, m_scrollRect,
             OnScaleTransitionFinished)
};
