#pragma once
#include "core/Engine.h"
#include <vector>

namespace engine {
class Graphic;
}

// Shows that the game is busy, with segments that light up one after another. Needs at least two segments. The game's
// time scale changes the speed.
class MenuBusyThrobber : public Component {
public:
    void ThrobberStart();
    void ThrobberStop() { m_stop = true; } // the animation stops at the end of its current round

protected:
    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

private:
    bool Ready() const;
    Routine Sweep(float interval);
    Routine Glow(Ref<Graphic> segment, float duration);

    std::vector<Ref<Graphic>> m_segments;
    Curve m_colourLerp; // brightness of a throbber segment over time: 0 is m_dimmedColour, 1 is m_litColour
    Colour m_dimmedColour = Colours::black, m_litColour = Colours::white;
    float m_speedMultiplier = 5;
    float m_overlap = 1; // number of throbber segments that are lit at the same time, minus 1
    bool m_pingPong = false, m_playOnAwake = true;

    std::vector<Ref<Running>> m_glows;
    Ref<Running> m_playing;
    bool m_stop = false;

    DESCRIBE(MenuBusyThrobber, Component, m_segments, m_colourLerp, m_dimmedColour, m_litColour, m_speedMultiplier,
             m_overlap, m_pingPong, m_playOnAwake, ThrobberStart, ThrobberStop)
};
