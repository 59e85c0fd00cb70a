#pragma once
#include "run/hud/score/ScoreTracker.h"

// Lets points, and the praise for a streak of rings, rise from the runner. Each popup plays its clip when it is
// activated. Lives on the HUD.
// Stand-in: popups have no icons, and those in quick succession are not added up.
class HudContent_FloatingScore : public Component {
protected:
    void OnStart() override;

private:
    void Spawn(std::string_view text, Colour colour);

    void Event_OnScoreIncreased(const ScoreTracker::ScoreParams& score);
    void Event_OnRingStreakCompleted(int /*length*/, float /*first*/, float /*last*/);

    // Authored
    std::vector<Ref<Object>> m_floatingScorePool;
    float m_floatingScoreYOffset = 1.3f;
    Colour m_pointsColour, m_comboColour, m_streakColour;

    std::size_t m_currentScoreEntry = 0;

    DESCRIBE(HudContent_FloatingScore, Component, m_floatingScorePool, m_floatingScoreYOffset, m_pointsColour,
             m_comboColour, m_streakColour)
};
