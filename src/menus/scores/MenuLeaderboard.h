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

    Ref<HighScorePopulator> m_highScorePopulator;
    // Bindings in the content files can read these.
    bool m_showFacebookLogin = false, m_showInviteFriends = false, m_showBottomBar = false;

    DESCRIBE(MenuLeaderboard, MenuRoot, m_highScorePopulator, m_showFacebookLogin, m_showInviteFriends, m_showBottomBar,
             Action_ShowAchievements)
};
