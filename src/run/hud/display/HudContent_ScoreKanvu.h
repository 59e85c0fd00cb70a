#pragma once
#include "core/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"

// Offers score and multiplier to the labels of the top bar, and cheers once when the best score falls.
// Active from the start of a run to its end.
// Stand-in: it does not make way for a boss.
class HudContent_ScoreKanvu : public Component {
protected:
    void OnEnable() override { m_displayHighScoreIcon = false; }
    void OnUpdate() override;

private:
    // Authored
    Ref<Animator> m_highScoreAnimation; // trigger "highscore"
    Ref<SoundClip> m_highScoreAudioClip;

    // Bound
    std::string m_currentScoreText;
    int m_currentMultiplier = 1;
    bool m_isMultiplied = false;

    bool m_displayHighScoreIcon = false;

    DESCRIBE(HudContent_ScoreKanvu, Component, m_highScoreAnimation, m_highScoreAudioClip, m_currentScoreText,
             m_currentMultiplier, m_isMultiplied)
};
