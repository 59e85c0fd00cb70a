/*
 * Fills three images with the previous, current and next advert, and keeps the current one in the
 * middle. Buttons, drags and the wheel all lead to MoveToPage(), whose routine scrolls to a page
 * and then calls RefreshContent(). That makes the advert on this page the current one, loads the
 * images anew and jumps back to the middle, so the player can go on in either direction without
 * end. Pictures are borrowed through KVXPromo::Pictures() and given back in Release(), either
 * before an image is filled again or when the view is disabled.
 */
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenView.h"
#include "engine/animation/Easing.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/LineLayout.h"
#include "menus/promotions/crosspromo/KVXPResourceManager.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

REGISTER_TYPE(KVXPromoUI_FullScreenView);

namespace {

// In scroll positions (0 to 1): the distance between two pages, and the shortest drag that changes the page.
constexpr float pageSpacing = 0.5f, snapDistance = 0.16665f;
// For scroll positions 0 to 1. Moving by one page covers half of that, and so takes 0.125 seconds.
constexpr float secondsForWholeWay = 0.25f;
constexpr const char* defaultButtonText = "PLAY FOR FREE";

// Pages 1, 2 and 3 lie at the scroll positions 0, 0.5 and 1.
float PositionOf(int page) { return float(page - 1) * pageSpacing; }

void Release(Ref<Image> image) {
    KVXPResourceManager* pictures = KVXPromo::Pictures();
    if (!pictures || !image) return;
    pictures->ReleaseFullScreenTexture(image->GetSprite());
    // Clearing the sprite keeps a second call from giving back the same picture twice, which would
    // upset the count of its users.
    image->SetSprite({});
}

}

// Needs at least one advert and an index within the list, because AdOnPage() divides by the number
// of adverts and CurrentAd() throws for an index out of range. With a single advert, all three
// pages would show the same game, so the arrows, pips and scrolling are switched off.
void KVXPromoUI_FullScreenView::WillShow(std::vector<KVXPromoAd> ads, int firstAdIndex,
                                         const std::optional<std::string>& localisedText) {
    m_ads = std::move(ads);
    const bool hasSeveral = m_ads.size() > 1;
    m_previousAdButton->SetActive(hasSeveral);
    m_nextAdButton->SetActive(hasSeveral);
    m_pipHorizontalGroup->GetObject().SetActive(hasSeveral);
    GetObject().Get<ScrollView>().SetScrolls(Axis::Horizontal, hasSeveral);
    GetObject().Get<ScrollView>().SetWheelStep(0); // OnWheel() changes the page instead
    for (const Ref<Text> caption : m_buttonTextField) caption->SetText(localisedText.value_or(defaultButtonText));
    MakePips();
    RefreshContent(firstAdIndex);
}

void KVXPromoUI_FullScreenView::OnDisable() {
    for (const Ref<Image> image : {m_ImagePrev, m_Image, m_ImageNext}) Release(image);
}

void KVXPromoUI_FullScreenView::MakePips() {
    for (const Ref<Image> pip : std::exchange(m_pips, {})) pip->GetObject().DestroyNow();
    for (std::size_t index = 0; index < m_ads.size(); ++index) {
        Object& pip = Object::Make(fmt::format("Ad Pip {}", index), m_pipHorizontalGroup->GetObject());
        Rectangle::Of(pip).SetSize(m_emptyPip->Size());
        m_pips.push_back(pip.Add<Image>());
    }
    const float spacing = m_pipHorizontalGroup->Spacing();
    // There is one gap fewer than there are pips: three pips of width 20 with a spacing of 10 need
    // 3 * 30 - 10 = 80.
    Rectangle::Of(*m_pipHorizontalGroup)
        .SetSize(Axis::Horizontal, float(m_ads.size()) * (m_emptyPip->Size().x + spacing) - spacing);
}

int KVXPromoUI_FullScreenView::AdOnPage(int page) const {
    const int count = int(m_ads.size());
    // Adding count keeps the left side of % from going negative. With three adverts and the first
    // one current, page 1 gives (0 + 1 - 2 + 3) % 3 = 2, the last advert. With two adverts, the
    // previous and the next page show the same one.
    return (m_currentAd + page - middlePage + count) % count;
}

void KVXPromoUI_FullScreenView::RefreshContent(int adIndex) {
    m_currentAd = adIndex;
    for (int index = 0; index < std::ssize(m_pips); ++index)
        m_pips[index]->SetSprite(index == adIndex ? m_fullPip : m_emptyPip);

    int page = previousPage;
    for (const Ref<Image> image : {m_ImagePrev, m_Image, m_ImageNext}) {
        Release(image);
        image->SetSprite(KVXPromo::Pictures()->RequestFullScreenTexture(m_ads[AdOnPage(page++)].FullScreenTexture));
    }
    // The jump isn't noticeable after a scroll, since the middle image now has the advert that the
    // player has just reached.
    SetScrollPosition(PositionOf(middlePage));
    KVXPromo::OnShowFullScreenView(CurrentAd());
}

void KVXPromoUI_FullScreenView::PlayForFreeButtonClicked() { KVXPromo::PlayForFreeButtonClicked(CurrentAd()); }

float KVXPromoUI_FullScreenView::ScrollPosition() const {
    return GetObject().Get<ScrollView>().Position(Axis::Horizontal);
}

void KVXPromoUI_FullScreenView::SetScrollPosition(float position) {
    GetObject().Get<ScrollView>().SetPosition(Axis::Horizontal, position);
}

void KVXPromoUI_FullScreenView::OnBeginDrag(const PointerEvent&) {
    // Without this, the running animation would keep setting the position against the player's
    // finger. The advert it was heading for doesn't become current, because Scroll() changes it
    // only at its end.
    StopRoutine(m_positionAnimator);
    m_startDragPosition = ScrollPosition();
}

// Moves to the next or previous page after a drag by at least a third of a page. After a shorter drag, snaps back to
// the nearest page.
void KVXPromoUI_FullScreenView::OnEndDrag(const PointerEvent&) {
    const float position = ScrollPosition(), dragged = position - m_startDragPosition;
    // A drag from 0.5 to 0.7 covers 0.2 and goes to the next page. One from 0.5 to 0.6 is too
    // short, and lround(1.2) + 1 gives page 2, the middle. If the drag interrupted an animation at
    // 0.9 and ends at 0.95, lround(1.9) + 1 gives page 3, so the interrupted move is completed.
    // The clamp covers positions beyond either end.
    if (std::abs(dragged) >= snapDistance) MoveToPage(dragged > 0 ? nextPage : previousPage);
    else MoveToPage(std::clamp(int(std::lround(position / pageSpacing)) + 1, previousPage, nextPage));
}

void KVXPromoUI_FullScreenView::OnWheel(const PointerEvent& event) {
    // Wheel events during a scroll are ignored, so a quick turn of the wheel doesn't restart the
    // movement again and again.
    if (!m_positionAnimator && m_ads.size() > 1)
        MoveToPage(event.wheel.x - event.wheel.y > 0 ? nextPage : previousPage);
}

void KVXPromoUI_FullScreenView::MoveToPage(int page) {
    StopRoutine(m_positionAnimator);
    m_positionAnimator = StartRoutine(Scroll(page));
}

Routine KVXPromoUI_FullScreenView::Scroll(int page) {
    const float start = ScrollPosition(), end = PositionOf(page);
    // The time depends on the remaining distance: after a drag to 0.7, the way to page 3 is 0.3
    // long and takes 0.075 seconds. If the position is already right, the duration is 0 and the
    // loop, with its division, is skipped.
    const float duration = std::abs(end - start) * secondsForWholeWay;
    for (float time = 0; time < duration; time += Clock::UnscaledFrameTime()) {
        SetScrollPosition(Lerp(start, end, Eased(Easing::InOutCubic, time / duration)));
        co_await NextFrame();
    }
    // The loop stops before it has set the exact end position, so that is done here. For the other
    // pages, RefreshContent() sets the position itself.
    if (page == middlePage) SetScrollPosition(end);
    else RefreshContent(AdOnPage(page));
}
