#pragma once
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Text;
}

// One day on the page of daily rewards. Shows the prize, and whether it has been claimed, can be claimed or comes next.
class DailyRewardDay : public Component {
public:
    enum class State { Later, Completed, Due, Next };

    void Show(int dayIndex, const StoreEntry& prize, State state);
    State GetState() const { return m_state; }
    void SetTimeRemaining(std::string_view text) const;
    void Action_Claim() const;

protected:
    void OnDisable() override { m_loader.Unload(); }

private:
    Ref<Text> m_title, m_rewardCount, m_timeRemaining;
    Ref<Object> m_rewardSprite; // parent of the prize's picture
    Ref<Object> m_active, m_completed, m_claimButton, m_showTimer;
    Ref<Object> m_unlockCharacterText; // shown if the prize is a character or cards; may be null

    State m_state = State::Later;
    VisualContentLoader m_loader;

    DESCRIBE(DailyRewardDay, Component, m_title, m_rewardCount, m_timeRemaining, m_rewardSprite, m_active, m_completed,
             m_claimButton, m_showTimer, m_unlockCharacterText, Action_Claim)
};
