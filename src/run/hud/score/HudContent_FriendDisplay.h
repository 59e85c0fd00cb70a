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

// Shows the next rival on the leaderboard when the player is about to beat the rival's score.
class HudContent_FriendDisplay : public MonoSingleton<HudContent_FriendDisplay> {
public:
    using Entry = Leaderboards::Entry;

    // Returns the next rival to beat, even while this display is hidden. May be null.
    static const Entry* CurrentFriend() { return NotNull() ? Instance()->m_currentFriend : nullptr; }
    // Returns the leaderboard entry with the best score, which may be the player's own. Null if the leaderboard is
    // empty.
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

    Ref<LeaderboardDummyDataSO> m_leaderboardDummyData;
    Ref<QVSlideAnimator> m_displayTrigger;
    Ref<Text> m_scoreText;
    Ref<RawImage> m_avatar;
    Ref<Texture> m_defaultFriendImage;
    // Rivals whose lead is smaller than this fraction of the player's score are skipped. Input: the player's score.
    Curve m_scoreBeatenCurve;
    // Greatest lead at which a rival is shown, as a fraction of the rival's score. Input: the rival's score.
    Curve m_scoreBeatenCurve2;
    float m_switchingTime = 1;

    std::vector<Entry> m_leaderboardEntries; // best first
    int m_entriesLeft = 0;                   // how many entries of m_leaderboardEntries may still become the next rival
    const Entry* m_currentFriend = nullptr;
    bool m_readyToDisplay = false, m_showing = false;
    bool m_forceHide_Boss = false, m_forceHide_BankingOrDancing = false;

    DESCRIBE(HudContent_FriendDisplay, MonoSingleton<HudContent_FriendDisplay>, m_leaderboardDummyData,
             m_displayTrigger, m_scoreText, m_avatar, m_defaultFriendImage, m_scoreBeatenCurve, m_scoreBeatenCurve2,
             m_switchingTime)
};
