#pragma once
#include "shell/loading/LoadingScreenType.h"

// A picture of the loading screen that fades in and out. If the object has a CanvasGroup, sets the alpha of that group.
class LoadingScreenTypeFade : public LoadingScreenType {
public:
    void SetTransitionState(float value) override;
    float AlphaFade() const { return m_alpha; }
    Colour WhiteAlpha() const { return {1, 1, 1, m_alpha}; }

private:
    CallbackList<> m_onShow, m_onHide;
    float m_alpha = 0;

    DESCRIBE(LoadingScreenTypeFade, LoadingScreenType, m_onShow, m_onHide, AlphaFade, WhiteAlpha)
};
