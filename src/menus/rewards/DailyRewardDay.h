#pragma once
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Text;
}

// One day on the page of the calendar: its prize, and whether that has been claimed, can be, or is the next to come.
class DailyRewardDay : public Component {
public:
    enum class State { Later, Completed, Due, Next };

    void Show(int dayIndex, const StoreEntry& prize, State state);
    State GetState() const { return m_state; }
    void SetTimeRemaining(std::string_view text) const;
    void Action_Claim() const; // through its page

protected:
    void OnDisable() override { m_loader.Unload(); }

private:
    // Authored
    Ref<Text> m_title, m_rewardCount, m_timeRemaining;
    Ref<Object> m_rewardSprite; // where the picture goes
    Ref<Object> m_active, m_completed, m_claimButton, m_showTimer;
    Ref<Object> m_unlockCharacterText, m_newCardsText; // one shows beside cards; both may be none

    State m_state = State::Later;
    VisualContentLoader m_loader;

    DESCRIBE(DailyRewardDay, Component, m_title, m_rewardCount, m_timeRemaining, m_rewardSprite, m_active, m_completed,
             m_claimButton, m_showTimer, m_unlockCharacterText, m_newCardsText, Action_Claim)
};
