#pragma once

#include "services/social/Leaderboards.h"
#include "shell/stacks/MenuRoot.h"

class HighScorePopulator;

class MenuLeaderboard : public MenuRoot {
public:
    void Action_ShowAchievements();

protected:
    void OnCreate() override;

private:
    void Event_PostLeaderboardScore(Leaderboards::Types leaderboard, std::int64_t score);

    // Set in the content files
    Ref<HighScorePopulator> m_highScorePopulator;
    // Read by widgets. The content files refer to these members by name, so don't rename them.
    bool m_showFacebookLogin = false, m_showInviteFriends = false, m_showBottomBar = false;

    DESCRIBE(MenuLeaderboard, MenuRoot, m_highScorePopulator, m_showFacebookLogin, m_showInviteFriends, m_showBottomBar,
             Action_ShowAchievements)
};
