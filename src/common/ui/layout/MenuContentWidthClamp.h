#pragma once
#include "core/Engine.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiComponent.h"
#include <vector>

// Limits the width of menus in landscape format. The QVUIEffectManager sets the maximum width.
class MenuContentWidthClamp : public UiComponent, public RectangleWatcher {
public:
    bool OrientationIsLandscape() const { return Watched().Width() > Watched().Height(); }
    void SetClampedOffsets(bool bounce);
    void OnResized() override;

protected:
    void OnEnable() override;

private:
    Rectangle& Watched() const { return m_transformToWatch ? *m_transformToWatch : GetRectangle(); }
    float WantedInset() const;
    void SetInset(float inset);
    Routine AnimateTransition(float target, float duration);

    Ref<Rectangle> m_transformToWatch; // if null, this object's own rectangle is used
    std::vector<Ref<Rectangle>> m_transformsToClamp;
    CallbackList<> m_onOrientationChange;

    float m_inset = 0;
    Ref<Running> m_waitForNextFrame, m_transition;

    DESCRIBE(MenuContentWidthClamp, UiComponent, m_transformToWatch, m_transformsToClamp, m_onOrientationChange)
};
