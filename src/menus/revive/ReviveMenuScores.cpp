#include "menus/revive/ReviveMenuScores.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/graphics/assets/Texture.h"
#include "run/hud/score/HudContent_FriendDisplay.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(ReviveMenuScores);

void ReviveMenuScores::OnEnable() {
    const Leaderboards::Entry* rival = HudContent_FriendDisplay::CurrentFriend();
    // The HUD may still keep a rival whom the player has just beaten, for example during a boss battle.
    m_hasFriend = rival && rival->m_score >= ScoreTracker::CurrentScore();
    if (!m_hasFriend) return;
    m_friendNameText = rival->m_user;
    m_friendScoreText = LanguageUtils::FormatNumber(rival->m_score);
    m_friendRankText = std::to_string(rival->m_rank);
    m_friendImageU = rival->m_avatar ? rival->m_avatar : m_defaultFriendImage;
}
