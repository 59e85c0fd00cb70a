/*
 * Records where each panel's movable edge rests, then places the edges by a share: 0 is at rest, 1
 * is fully moved. Expand and Contract start a routine that passes changing shares to Open, and a
 * new run replaces the one in progress.
 */
#include "spare/common/ui/layout/MenuPanelResizer.h"
#include "engine/animation/Easing.h"
#include "engine/ui/Rectangle.h"
#include <algorithm>
#include <cmath>

REGISTER_TYPE(MenuPanelResizer);

void MenuPanelResizer::OnCreate() {
    // One entry without a target empties the whole list, because the loops here and in Open
    // dereference every target.
    if (std::ranges::any_of(m_ResizeTarget, [](const ResizeTarget& panel) { return !panel.m_target; }))
        m_ResizeTarget.clear();
    for (ResizeTarget& panel : m_ResizeTarget)
        panel.m_rest =
            (panel.m_edgeToMove == Edges::Top ? panel.m_target->UpperRightOffset() : panel.m_target->LowerLeftOffset())
                .y;
}

void MenuPanelResizer::ResetToDefault() {
    // A routine still running would move the edges away from rest again in its next frame.
    StopRoutine(m_moving);
    Open(0);
}

void MenuPanelResizer::Animate(float from, float to) {
    StopRoutine(m_moving);
    if (GetObject().Active()) m_moving = StartRoutine(AnimateOffsets(from, to));
}

Routine MenuPanelResizer::AnimateOffsets(float from, float to) {
    for (float time = 0; time < m_transitionDuration; time += Clock::FrameTime()) {
        Open(Lerp(from, to, Eased(m_useEasing ? Easing::OutElastic : Easing::Linear, time / m_transitionDuration)));
        co_await NextFrame();
    }
    // The loop ends before the share reaches `to`, so the exact end is set here. With a duration
    // of 0, this is the only step.
    Open(to);
}

void MenuPanelResizer::Open(float share) {
    for (const ResizeTarget& panel : m_ResizeTarget) {
        Rectangle& box = *panel.m_target;
        // The sign comes from the direction alone: with a rest of 10, a space of 240 and Down, a
        // share of 0.5 gives 10 - 120 = -110.
        const float edge =
            panel.m_rest + std::abs(m_additionalSpace) * (panel.m_direction == Movement::Up ? share : -share);
        if (panel.m_edgeToMove == Edges::Top) box.SetUpperRightOffset({box.UpperRightOffset().x, edge});
        else box.SetLowerLeftOffset({box.LowerLeftOffset().x, edge});
    }
}
