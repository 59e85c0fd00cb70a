#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "core/Engine.h"
#include "engine/ui/pointers/PointerHandler.h"
#include <vector>

namespace engine {
class ScrollView;
}

class QVButton;

// Divides the horizontal scroll view on its object into pages with a button each. After a drag, the view scrolls to the
// next page or springs back.
class MenuHorizontalScroller : public Component, public PointerHandler {
public:
    int PageNumber() const { return m_pageNumber; } // the current page, counted from 1; changes when a scroll has ended
    void MoveToPage(int pageNumber);
    void ScrollContentLeft() { StartScrollAnimation(0); }
    void ScrollContentRight() { StartScrollAnimation(1); }
    void ScrollContentForcePosition() { SetPosition(m_endPosition); }
    void StartScrollAnimation(float targetPosition);

    PointerEvents Handles() const override { return PointerEvents::Drag; }
    void OnBeginDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

protected:
    // Takes the scroll duration, the threshold for drags and the easing style from the QVUIEffectManager, if there is
    // one.
    void OnStart() override;
    void OnUpdate() override;

private:
    int PageCount() const { return int(m_pageButtons.size()); }
    float Spacing() const { return 1.0f / (PageCount() - 1); }
    float PositionOf(int page) const { return (page - 1) * Spacing(); }
    // Returns the number of the page that is at most `distance` away from the current scroll position. Pages are
    // numbered from 1. Returns 0 if no page is near enough.
    int PageWithin(float distance) const;
    int DockedToPageNumber();
    float Position() const;
    void SetPosition(float position);
    Routine MoveScrollRect();

    std::vector<Ref<QVButton>> m_pageButtons; // one for each page, at least two
    bool m_useUnscaledTime = false;
    float m_transitionDuration = 0.25f; // seconds for scrolling across all pages
    float m_snapThreshold = 0.3333f;    // the fraction of a page that a drag must cover to turn the page
    QVEasingStyle m_easingStyle = QVEasingStyle::Sinusoidal;

    Ref<ScrollView> m_contentScroller;
    float m_snapDistance = 0; // how near a page must be for its button to count as current
    float m_endPosition = 0, m_startDragPosition = 0;
    int m_pageNumber = 0;
    Ref<Running> m_positionAnimator;

    DESCRIBE(MenuHorizontalScroller, Component, m_pageButtons, m_useUnscaledTime, m_transitionDuration, m_snapThreshold,
             m_easingStyle, PageNumber, MoveToPage, ScrollContentLeft, ScrollContentRight, ScrollContentForcePosition)
};
