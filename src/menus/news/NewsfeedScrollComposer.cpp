#include "menus/news/NewsfeedScrollComposer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/pointers/PointerCallbacks.h"
#include "menus/news/NewsfeedPageButton.h"
#include "progress/liveevents/EventBehaviours.h"

REGISTER_TYPE(NewsfeedScrollComposer);

float NewsfeedScrollComposer::NormalisedScrollPosition() const { return m_scrollRect->Position(Axis::Horizontal); }

void NewsfeedScrollComposer::DisplayNewsfeedArticles(const std::vector<NewsfeedArticle>& articles) {
    ClearArticles();
    if (articles.empty()) return;
    for (const NewsfeedArticle& article : articles) {
        article.object->SetParent(m_contentRoot->GetObject(), Keep::Local);
        article.object->SetLocalScale(Vector3(1));
        Rectangle& root = Rectangle::Of(*article.object);
        if (root.Height() > MaximumPrefabHeight) root.SetSize(Axis::Vertical, MaximumPrefabHeight);
        m_articleElements.push_back({root, article.effect, MakeDot(ArticleCount())});
    }
    LayOut();
    SelectPageButton(0);
}

NewsfeedPageButton& NewsfeedScrollComposer::MakeDot(int page) {
    NewsfeedPageButton& dot = CopyOf(*m_pageButton, Ref<Object>(m_pageButtonLayoutGroup->GetObject()));
    dot.OnClick().Add(*this, [this, page] { SwipeToPage(page); });
    return dot;
}

void NewsfeedScrollComposer::OnResized() {
    if (ArticleCount() > 0) LayOut();
}

// Calculates the padding so that the first and the last article can be centred on a wide screen.
void NewsfeedScrollComposer::LayOut() {
    Padding padding = m_layoutGroup->GetPadding();
    const float spare = std::max(m_scrollRect->Viewport().Width() - NativeCanvasWidth, 0.0f);
    padding.left = padding.right = std::trunc(spare / 2 + NativeContentSidePadding);
    m_layoutGroup->SetPadding(padding);
    m_pageButtonLayoutGroup->SetSetsSize(Axis::Horizontal, ArticleCount() > SoftArticleLimit);
    m_pageButtonLayoutGroup->SetSpreads(Axis::Horizontal, ArticleCount() > SoftArticleLimit);
    Layout::Now(*m_contentRoot);

    const float width = m_articleElements.front().Root->Width();
    const float travel = ContentWidth() - padding.Both(Axis::Horizontal) - width;
    for (int i = 1; i < ArticleCount(); ++i)
        m_articleElements[i].NormalisedPosition = float(i) * (width + m_layoutGroup->Spacing()) / travel;
    if (!m_snapping)
        m_scrollRect->SetPosition(Axis::Horizontal, m_articleElements[m_currentPageIndex].NormalisedPosition);
}

void NewsfeedScrollComposer::ClearArticles() {
    if (m_articleElements.empty()) return;
    StopRoutine(m_snapping);
    for (const ArticleElement& article : std::exchange(m_articleElements, {})) {
        if (article.Root) article.Root->GetObject().Destroy();
        if (article.dot) article.dot->GetObject().Destroy();
    }
    m_currentPageIndex = 0;
    if (m_eventTrigger) m_eventTrigger->Clear();
}

void NewsfeedScrollComposer::OnUpdate() {
    if (m_articleElements.empty()) return;
    if (m_swipeCooldownTimer < SwipeCooldown) m_swipeCooldownTimer += Clock::FrameTime();
    else ReadSwipe();
    if (m_pollCurrentPageIndex) SelectPageButton(GetArticleIndexAtNormalisedPosition(NormalisedScrollPosition()));
}

void NewsfeedScrollComposer::ReadSwipe() {
    m_simpleGestureMonitor.Update();
    if (m_simpleGestureMonitor.SwipeLeftDetected() && m_currentPageIndex < ArticleCount() - 1)
        SwipeToPage(m_currentPageIndex + 1);
    else if (m_simpleGestureMonitor.SwipeRightDetected() && m_currentPageIndex > 0) SwipeToPage(m_currentPageIndex - 1);
}

void NewsfeedScrollComposer::OnWheel(const PointerEvent& event) {
    const int step = event.wheel.x - event.wheel.y > 0 ? 1 : -1;
    if (m_swipeCooldownTimer >= SwipeCooldown) SwipeToPage(m_currentPageIndex + step);
}

void NewsfeedScrollComposer::SwipeToPage(int page) {
    if (m_articleElements.empty()) return;
    m_swipeCooldownTimer = 0;
    m_simpleGestureMonitor.Reset();
    TriggerAutoSnap(Clamp(page, 0, ArticleCount() - 1));
}

void NewsfeedScrollComposer::TriggerAutoSnap(int page) {
    const float duration = m_snapDuration * float(std::abs(page - m_currentPageIndex));
    m_currentPageIndex = page;
    SelectPageButton(page);
    StopRoutine(m_snapping);
    m_snapping = StartRoutine(Snap(m_articleElements[page].NormalisedPosition, duration));
}

Routine NewsfeedScrollComposer::Snap(float target, float duration) {
    const float start = NormalisedScrollPosition();
    for (float timer = 0; timer < duration; timer += Clock::FrameTime()) {
        const float position =
            Lerp(start, target, m_snapTransitionCurve.Evaluate(timer / duration * m_snapTransitionCurve.EndTime()));
        if (std::abs(position - target) <= ScrollTargetApproximation) break;
        m_scrollRect->SetPosition(Axis::Horizontal, position);
        co_await NextFrame();
    }
    m_scrollRect->SetPosition(Axis::Horizontal, target);
    SelectPageButton(m_currentPageIndex);
}

void NewsfeedScrollComposer::SelectPageButton(int page) {
    using enum NewsfeedPageButton::PageButtonState;
    for (int i = 0; i < ArticleCount(); ++i) {
        // Null if the event of the article has ended.
        const Ref<IEventEffectNewsfeedArticle> effect = m_articleElements[i].ArticleEffect;
        if (effect && i == page) effect->SetArticleRead();
        m_articleElements[i].dot->SetPageState(i == page                                 ? Selected
                                               : !effect || effect->ArticleHasBeenRead() ? Read
                                                                                         : Unread);
    }
}

// Returns the index of the article whose dot is highlighted at this scroll position (0 to 1).
int NewsfeedScrollComposer::GetArticleIndexAtNormalisedPosition(float position) const {
    if (position >= 1) return ArticleCount() - 1;
    const auto found = std::ranges::lower_bound(m_articleElements, position, {}, &ArticleElement::NormalisedPosition);
    if (position <= 0 || found == m_articleElements.end()) return 0;

    const int after = int(found - m_articleElements.begin()), before = std::max(after - 1, 0);
    const float halfView = m_scrollRect->Viewport().Width() / 2 / ContentWidth();
    const float toBefore = std::abs(position - m_articleElements[before].NormalisedPosition) - halfView;
    const float toAfter = std::abs(position - found->NormalisedPosition);
    const float leeway = m_snapLeewayMultiplier * std::abs(toBefore - toAfter);
    return toBefore < toAfter + (before == m_currentPageIndex ? -leeway : leeway) ? before : after;
}
