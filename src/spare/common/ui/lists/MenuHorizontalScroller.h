#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "core/Engine.h"
#include "engine/ui/pointers/PointerHandler.h"

#include <vector>

namespace engine {
class ScrollView;
}

class QVButton;

// Makes pages of the horizontal scroll view on its object: a drag moves one page on or springs back, and the button of
// the page in view is switched off. Pages count from 1. It needs two buttons at least.
class MenuHorizontalScroller : public Component, public PointerHandler {
public:
    int PageNumber() const { return m_pageNumber; } // the last at which it came to rest
    void MoveToPage(int pageNumber);
    void ScrollContentLeft() { StartScrollAnimation(0); }
    void ScrollContentRight() { StartScrollAnimation(1); }
    void ScrollContentForcePosition() { SetPosition(m_endPosition); }
    void StartScrollAnimation(float targetPosition);

    PointerEvents Handles() const override { return PointerEvents::Drag; }
    void OnBeginDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    int PageCount() const { return int(m_pageButtons.size()); }
    float Spacing() const { return 1.0f / (PageCount() - 1); }
    float PositionOf(int page) const { return (page - 1) * Spacing(); }
    int PageWithin(float distance) const; // 0 if none is that near
    int DockedToPageNumber();
    float Position() const;
    void SetPosition(float position);
    Routine MoveScrollRect();

    // Authored. The effect manager's values replace the last three.
    std::vector<Ref<QVButton>> m_pageButtons;
    bool m_useUnscaledTime = false;
    float m_transitionDuration = 0.25f; // across all pages
    float m_snapThreshold = 0.3333f;    // the share of a page that a drag must cover
    QVEasingStyle m_easingStyle = QVEasingStyle::Sinusoidal;

    Ref<ScrollView> m_contentScroller;
    float m_endPosition = 0, m_startDragPosition = 0;
    int m_pageNumber = 0;
    Ref<Running> m_positionAnimator;

    DESCRIBE(MenuHorizontalScroller, Component, m_pageButtons, m_useUnscaledTime, m_transitionDuration, m_snapThreshold,
             m_easingStyle, PageNumber, MoveToPage, ScrollContentLeft, ScrollContentRight, ScrollContentForcePosition)
};
