#pragma once
#include "core/Engine.h"

class CanvasGroupFader;
class CharacterCardImageLoader;
class QVSlideAnimator;

// One small card that slides into the HUD.
class HudContent_CardCollectionElement : public Component {
public:
    void Show(std::string_view characterID);
    Listeners<>& OnShowFinished() { return m_onShowFinished; }
    // Fades the card out. After that, this element can show another card.
    void Hide();
    void HideImmediate();

private:
    Routine SlideIn();
    Routine FadeAway();

    Ref<Object> m_rootRectTransform;
    Ref<CanvasGroupFader> m_canvasGroupFader;
    Ref<QVSlideAnimator> m_slideAnimator;

    Listeners<> m_onShowFinished;
    Ref<CharacterCardImageLoader> m_loadedCard;
    Ref<Running> m_animation;

    DESCRIBE(HudContent_CardCollectionElement, Component, m_rootRectTransform, m_canvasGroupFader, m_slideAnimator)
};
