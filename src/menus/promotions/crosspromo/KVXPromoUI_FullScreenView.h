/*
 * Declares the paging view, whose state is a list of adverts, the index of the current one and at
 * most one running scroll. WillShow() has to come first, because the paging methods and
 * CurrentAd() rely on a list that isn't empty.
 */
#pragma once
#include "engine/ui/pointers/PointerHandler.h"
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

namespace engine {
class Image;
class Row;
class Sprite;
class Text;
}

// Lets the player page through the advertised games in an endless loop. The ScrollView has only three pages, and jumps
// back to the middle one after each move.
class KVXPromoUI_FullScreenView : public Component, public PointerHandler {
public:
    void WillShow(std::vector<KVXPromoAd> ads, int firstAdIndex, const std::optional<std::string>& localisedText);
    // Throws std::out_of_range while there are no adverts. During a scroll, this is still the
    // advert that the player is leaving.
    const KVXPromoAd& CurrentAd() const { return m_ads.at(m_currentAd); }

    void LeftButtonClicked() { MoveToPage(previousPage); }
    void RightButtonClicked() { MoveToPage(nextPage); }
    void PlayForFreeButtonClicked();

    PointerEvents Handles() const override { return PointerEvents::Drag | PointerEvents::Wheel; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    // AdOnPage() uses the distance from middlePage, so these must remain consecutive: they stand
    // for -1, 0 and +1 adverts from the current one.
    static constexpr int previousPage = 1, middlePage = 2, nextPage = 3;

    void MakePips();
    void RefreshContent(int adIndex);
    int AdOnPage(int page) const;
    float ScrollPosition() const;
    void SetScrollPosition(float position);
    void MoveToPage(int page);
    Routine Scroll(int page);

    Ref<Image> m_ImagePrev, m_Image, m_ImageNext;
    Ref<Row> m_pipHorizontalGroup;
    Ref<Sprite> m_emptyPip, m_fullPip;
    Ref<Object> m_previousAdButton, m_nextAdButton;
    std::vector<Ref<Text>> m_buttonTextField;

    std::vector<KVXPromoAd> m_ads;
    // One pip for each advert, in the order of m_ads, so both lists share the same index.
    std::vector<Ref<Image>> m_pips;
    // Index into m_ads. Only RefreshContent() changes it, together with the pips and the three
    // pictures.
    int m_currentAd = 0;
    float m_startDragPosition = 0;
    // MoveToPage() stops this routine before it starts another, so that two of them never set the
    // scroll position at once.
    Ref<Running> m_positionAnimator;

    DESCRIBE(KVXPromoUI_FullScreenView, Component, m_ImagePrev, m_Image, m_ImageNext, m_pipHorizontalGroup, m_emptyPip,
             m_fullPip, m_previousAdButton, m_nextAdButton, m_buttonTextField, LeftButtonClicked, RightButtonClicked,
             PlayForFreeButtonClicked)
};
