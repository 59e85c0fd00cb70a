/*
 * Samples the object's position at each fixed update and stores the steps as coloured lines that
 * expire.
 */
#include "spare/devtools/displays/DebugLine.h"
#include "engine/device/Screen.h"

REGISTER_TYPE(DebugLine);

namespace {

constexpr int frameRate = 30;
constexpr float shortestStep = 0.01f, lineSeconds = 20;

}

void DebugLine::OnStart() {
    Screen::SetTargetFrameRate(frameRate);
    newPosition = GetObject().Position();
}

// Every line lives equally long, so the oldest is at the front and only the front needs checking.
void DebugLine::OnFixedUpdate() {
    while (!m_lines.empty() && m_lines.front().until < Clock::Time()) m_lines.pop_front();
    previousPos = newPosition;
    newPosition = GetObject().Position();
    // Short steps are dropped, not added up, because both positions have already moved on.
    if (Distance(previousPos, newPosition) <= shortestStep) return;

    const bool isOdd = frameCounter++ % 2 == 1;
    const Vector3 side(isOdd ? -1 : 1, 0, 0);
    const double until = Clock::Time() + lineSeconds;
    if (newPosition.z < previousPos.z) return m_lines.push_back({previousPos + side, newPosition, Colours::red, until});
    // Both lines meet at one side point. An even step from (0, 0, 0) to (0, 0, 1) gives green
    // lines from these two points to (1, 0, 1).
    for (const Vector3& from : {previousPos, newPosition})
        m_lines.push_back({from, newPosition + side, isOdd ? Colours::blue : Colours::green, until});
}
