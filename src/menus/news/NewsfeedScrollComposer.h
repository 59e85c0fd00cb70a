#pragma once

#include "engine/ui/Rectangle.h"
#include "engine/ui/pointers/PointerHandler.h"
#include "menus/news/NewsfeedSystem.h"
#include "shell/gestures/SimpleGestureMonitor.h"

namespace engine {
class LineLayout;
class PointerCallbacks;
class ScrollView;
}
class NewsfeedPageButton;

// Shows the articles of the newsfeed side by side, with a dot for each article. An article counts as read once the
// player has selected it.
class NewsfeedScrollComposer : public Component, public RectangleWatcher, public PointerHandler {
public:
    static constexpr float ScrollTargetApproximation = 0.001f;
    static constexpr float NativeCanvasWidth = 1280, NativeContentSidePadding = 120, MaximumPrefabHeight = 1660;
    // With more articles, the dots that stand for them are resized to fit into one row.
    static constexpr int SoftArticleLimit = 7;
    static constexpr float SwipeCooldown = 0.3f;

    int ArticleCount() const { return int(m_articleElements.size()); }
    float NormalisedScrollPosition() const;
    float ContentWidth() const { return m_contentRoot->Width(); }

    // Shows the articles until the newsfeed closes, and then destroys their objects.
    void DisplayNewsfeedArticles(const std::vector<NewsfeedArticle>& articles);
    void ClearArticles();
    void SwipeToPage(int page);

    void OnResized() override;
    PointerEvents Handles() const override { return PointerEvents::Wheel; }
    void OnWheel(const PointerEvent& event) override;

protected:
    void OnEnable() override { m_simpleGestureMonitor.Reset(); }
    void OnUpdate() override;
    void OnDisable() override { ClearArticles(); }

private:
    struct ArticleElement {
        Ref<Rectangle> Root;
        Ref<IEventEffectNewsfeedArticle> ArticleEffect;
        Ref<NewsfeedPageButton> dot;
        float NormalisedPosition = 0; // scroll position (0 to 1) at which this article is in the middle
    };

    NewsfeedPageButton& MakeDot(int page);
    void LayOut();
    void ReadSwipe();
    void TriggerAutoSnap(int page);
    Routine Snap(float target, float duration);
    void SelectPageButton(int page);
    int GetArticleIndexAtNormalisedPosition(float position) const;

    Ref<ScrollView> m_scrollRect;
    Ref<Rectangle> m_contentRoot;
    Ref<LineLayout> m_layoutGroup, m_pageButtonLayoutGroup;
    Ref<PointerCallbacks> m_eventTrigger; // may be null
    Ref<NewsfeedPageButton> m_pageButton; // template for the dot that stands for an article
    bool m_pollCurrentPageIndex = false;  // true if the page indicator follows the scroll position
    Curve m_snapTransitionCurve = Curve::Ease(0, 0, 1, 1);
    float m_snapDuration = 0.3f; // seconds per page
    float m_snapLeewayMultiplier = 1;

    std::vector<ArticleElement> m_articleElements;
    int m_currentPageIndex = 0;
    Ref<Running> m_snapping;
    SimpleGestureMonitor m_simpleGestureMonitor;
    float m_swipeCooldownTimer = 0;

    DESCRIBE(NewsfeedScrollComposer, Component, m_scrollRect, m_contentRoot, m_layoutGroup, m_pageButtonLayoutGroup,
             m_eventTrigger, m_pageButton, m_pollCurrentPageIndex, m_snapTransitionCurve, m_snapDuration,
             m_snapLeewayMultiplier, SwipeToPage)
};
