/*
 * Spreads the pages evenly over scroll positions from 0 to 1 and moves between them after drags or
 * on request. StartScrollAnimation stores the target in m_endPosition and replaces the running
 * routine, which reads the target from there. m_pageNumber keeps its old value during a drag or a
 * scroll and is set when the view has settled. Meanwhile, OnUpdate makes the button of the page in
 * view not interactable.
 */
#include "spare/common/ui/lists/MenuHorizontalScroller.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/animation/Easing.h"
#include "engine/ui/Align.h"
#include "engine/ui/ScrollView.h"
#include <array>
#include <cmath>

REGISTER_TYPE(MenuHorizontalScroller);

namespace {

constexpr float accuracy = 0.0001f;
// Indexed by QVEasingStyle
constexpr std::array easings{Easing::Linear, Easing::InOutBounce, Easing::InOutCubic, Easing::InOutElastic,
                             Easing::InOutSine};

}

void MenuHorizontalScroller::OnStart() {
    // Spacing() divides by PageCount() - 1, so with fewer than two pages no scroll view is looked
    // up and the component disables itself.
    if (PageCount() >= 2) m_contentScroller = GetObject().Find<ScrollView>();
    if (!m_contentScroller) return SetEnabled(false);
    // Four pages lie at 0, 0.333, 0.667 and 1. With a threshold of 0.3333, a page counts as in
    // view up to about 0.111 away.
    m_snapDistance = Spacing() * m_snapThreshold;
    if (const Ref<QVUIEffectManager> effects = QVUIEffectManager::Instance()) {
        m_transitionDuration = effects->SwipeTransitionDuration();
        m_snapThreshold = effects->SwipeSnapThreshold();
        m_easingStyle = effects->SwipeEasing();
    }
    m_endPosition = Position();
    m_pageNumber = DockedToPageNumber();
}

void MenuHorizontalScroller::OnUpdate() {
    const int shown = PageWithin(m_snapDistance);
    // Between two pages, the buttons keep their last state.
    if (shown == 0) return;
    for (int page = 1; page <= PageCount(); ++page) m_pageButtons[page - 1]->SetInteractable(page != shown);
}

float MenuHorizontalScroller::Position() const { return m_contentScroller->Position(Axis::Horizontal); }

void MenuHorizontalScroller::SetPosition(float position) {
    if (m_contentScroller) m_contentScroller->SetPosition(Axis::Horizontal, position);
}

int MenuHorizontalScroller::PageWithin(float distance) const {
    const float position = Position();
    for (int page = 1; page <= PageCount(); ++page)
        if (std::abs(position - PositionOf(page)) <= distance) return page;
    return 0;
}

int MenuHorizontalScroller::DockedToPageNumber() {
    const int page = PageWithin(accuracy);
    // Removes the remaining error of up to `accuracy`, so that the view rests exactly on the page.
    if (page > 0) SetPosition(PositionOf(page));
    return page;
}

void MenuHorizontalScroller::MoveToPage(int pageNumber) {
    if (pageNumber >= 1 && pageNumber <= PageCount() && pageNumber != m_pageNumber)
        StartScrollAnimation(PositionOf(pageNumber));
}

void MenuHorizontalScroller::OnBeginDrag(const PointerEvent&) {
    // Otherwise the running animation would go on setting the position during the drag.
    StopRoutine(m_positionAnimator);
    m_startDragPosition = Position();
}

void MenuHorizontalScroller::OnEndDrag(const PointerEvent&) {
    if (const int page = DockedToPageNumber()) {
        m_pageNumber = page;
        return;
    }
    const float position = Position(), dragged = position - m_startDragPosition;
    const int direction = dragged < 0 ? -1 : 1;
    if (std::abs(dragged) >= Spacing() * m_snapThreshold) {
        // The page number is 0 if the view last settled between pages; then there is no neighbour
        // to turn to.
        if (m_pageNumber > 0) MoveToPage(m_pageNumber + direction);
        return;
    }
    // After a short drag, return to the page that the view has just left. If that page is farther away than the snap
    // distance, go on to the next one.
    for (int page = 1; page <= PageCount(); ++page) {
        // How far the view has passed the page in the direction of the drag; negative if the page
        // still lies ahead. With four pages and a snap distance of 0.111, values from -0.222 to
        // 0.111 are accepted. A forward drag ending at 0.4 is 0.067 past page 2 and returns there;
        // one ending at 0.46 is 0.127 past it and goes on to page 3.
        const float past = (position - PositionOf(page)) * direction;
        if (past < m_snapDistance - Spacing() || past > m_snapDistance) continue;
        m_endPosition = PositionOf(page);
        break;
    }
    if (std::abs(position - m_endPosition) >= accuracy) StartScrollAnimation(m_endPosition);
}

void MenuHorizontalScroller::StartScrollAnimation(float targetPosition) {
    if (!m_contentScroller || !Active()) return;
    m_endPosition = targetPosition;
    StopRoutine(m_positionAnimator);
    m_positionAnimator = StartRoutine(MoveScrollRect());
}

Routine MenuHorizontalScroller::MoveScrollRect() {
    // The time depends on the distance: at 0.25 seconds for the whole width, one step between four
    // pages takes 0.083 seconds. If the view is already at the target, the duration is 0 and the
    // loop with its division is skipped.
    const float start = Position(), duration = m_transitionDuration * std::abs(start - m_endPosition);
    for (float time = 0; time < duration;
         time += m_useUnscaledTime ? IndependantTimeDelta::Delta() : Clock::FrameTime()) {
        SetPosition(Lerp(start, m_endPosition, Eased(easings.at(int(m_easingStyle)), time / duration)));
        co_await NextFrame();
    }
    SetPosition(m_endPosition);
    // Gives 0 if the target was not the position of a page.
    m_pageNumber = DockedToPageNumber();
}
