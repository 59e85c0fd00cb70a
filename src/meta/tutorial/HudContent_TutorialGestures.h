#pragma once
#include "core/Engine.h"
#include "run/track/entities/TrackEntity.h"

// Tells a new player what to do. In his first runs it opens with how to steer, and shows each gesture once, when a
// hazard that calls for it comes up in his lane. Lives on the HUD.
// Stand-in: the run does not wait for him, and there are no lessons.
class HudContent_TutorialGestures : public Component {
protected:
    void OnStart() override;

private:
    struct Hint {
        Ref<Object> panel;
        TrackEntity::Kind hazards = TrackEntity::Kind::Invalid;
        bool given = false;

        DESCRIBE(Hint, void, panel, hazards)
    };

    Routine Teach();
    Hint* FindDueHint();
    static bool IsRunning();

    void Event_OnNewGameHudShown();

    // Authored
    std::vector<Hint> m_hints; // the first also opens the run
    int m_runsWithHints = 3;
    float m_openingSeconds = 2.5f, m_secondsAhead = 1.3f;

    DESCRIBE(HudContent_TutorialGestures, Component, m_hints, m_runsWithHints, m_openingSeconds, m_secondsAhead)
};
