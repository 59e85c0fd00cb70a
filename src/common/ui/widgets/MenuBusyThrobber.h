#pragma once
#include "core/Engine.h"

#include <vector>

namespace engine {
class Graphic;
}

// Shows that the game is busy: segments that glow up one after another, in game time. It needs two at least.
class MenuBusyThrobber : public Component {
public:
    void ThrobberStart();
    void ThrobberStop() { m_stop = true; } // at the end of the round

protected:
    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

private:
    bool Ready() const;
    Routine Sweep(float interval);
    Routine Glow(Ref<Graphic> segment, float duration);

    std::vector<Ref<Graphic>> m_segments;
    Curve m_colourLerp; // of one glow
    Colour m_dimmedColour = Colours::black, m_litColour = Colours::white;
    float m_speedMultiplier = 5;
    float m_overlap = 1; // how much longer than its turn a segment glows
    bool m_pingPong = false, m_playOnAwake = true;

    std::vector<Ref<Running>> m_glows;
    Ref<Running> m_playing;
    bool m_stop = false;

    DESCRIBE(MenuBusyThrobber, Component, m_segments, m_colourLerp, m_dimmedColour, m_litColour, m_speedMultiplier,
             m_overlap, m_pingPong, m_playOnAwake, ThrobberStart, ThrobberStop)
};
