#pragma once
#include "shell/loading/LoadingScreenType.h"

// A card that fades. A canvas group on its object follows by itself; other visuals bind to the two values.
class LoadingScreenTypeFade : public LoadingScreenType {
public:
    void SetTransitionState(float value) override;
    float AlphaFade() const { return m_alpha; }
    Colour WhiteAlpha() const { return {1, 1, 1, m_alpha}; }

private:
    CallbackList<> m_onShow, m_onHide; // authored
    float m_alpha = 0;

    DESCRIBE(LoadingScreenTypeFade, LoadingScreenType, m_onShow, m_onHide, AlphaFade, WhiteAlpha)
};
