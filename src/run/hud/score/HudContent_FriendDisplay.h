#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "services/social/Leaderboards.h"

namespace engine {
class RawImage;
class Text;
}
class LeaderboardDummyDataSO;
class QVSlideAnimator;

// Shows the rival whom the player is about to beat: it slides in as his score comes near, and out when he has passed
// it, and then looks for the next one up the board. Lives on the HUD.
class HudContent_FriendDisplay : public MonoSingleton<HudContent_FriendDisplay> {
public:
    using Entry = Leaderboards::Entry;

    // The one that is being chased, also while he is not shown, and the board's first. Each may be none.
    static const Entry* CurrentFriend() { return NotNull() ? Instance()->m_currentFriend : nullptr; }
    static const Entry* TopFriend();

    bool ForcedHidden() const { return m_forceHide_Boss || m_forceHide_BankingOrDancing; }
    bool CanShowScore() const;
    void ReInitializeHUD();
    void TurnOffHUD();
    static void PopulateLeaderboardEntries();

    void OnSpringStart() { ForceHide(m_forceHide_BankingOrDancing, true); }
    void OnSpringEnd() { ForceHide(m_forceHide_BankingOrDancing, false); }
    void OnBossBattlePhaseStart(int phase);

protected:
    void OnStart() override;

private:
    void Initialise();
    Routine ChaseRivals();
    const Entry* FindNextFriendToDisplay();
    bool IsClose(const Entry& rival) const;
    void ForceHide(bool& reason, bool hide);
    void DisplayFriendScore();
    void HideFriendScore();

    void Event_OnNewGameHudShown();
    void Event_OnContinueGameOk(bool /*freeRevive*/) { ReInitializeHUD(); }
    void Event_OnZoltDeath(std::string_view /*reason*/) { TurnOffHUD(); }
    void Event_ResetGameState(AppMode) { TurnOffHUD(); }

    // Authored
    Ref<LeaderboardDummyDataSO> m_leaderboardDummyData;
    Ref<QVSlideAnimator> m_displayTrigger;
    Ref<Text> m_scoreText;
    Ref<RawImage> m_avatar;
    Ref<Texture> m_defaultFriendImage;
    Curve m_scoreBeatenCurve;  // by the player's score: the share of it by which a rival must lead to be chosen
    Curve m_scoreBeatenCurve2; // by the rival's score: the share of it within which he is shown
    float m_switchingTime = 1;

    std::vector<Entry> m_leaderboardEntries; // the best first
    int m_entriesLeft = 0;                   // so many from the top have not been looked at
    const Entry* m_currentFriend = nullptr;
    bool m_readyToDisplay = false, m_showing = false;
    bool m_forceHide_Boss = false, m_forceHide_BankingOrDancing = false;

    DESCRIBE(HudContent_FriendDisplay, MonoSingleton<HudContent_FriendDisplay>, m_leaderboardDummyData,
             m_displayTrigger, m_scoreText, m_avatar, m_defaultFriendImage, m_scoreBeatenCurve, m_scoreBeatenCurve2,
             m_switchingTime)
};
