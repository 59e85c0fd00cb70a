#pragma once
#include "core/Engine.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiComponent.h"

#include <vector>

// Keeps menus from spreading over a wide screen: while the watched rectangle is wider than high, it pulls the listed
// ones in from both sides, to the width that the effect manager allows.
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

    Ref<Rectangle> m_transformToWatch; // else its own
    std::vector<Ref<Rectangle>> m_transformsToClamp;
    CallbackList<> m_onOrientationChange;

    float m_inset = 0;
    Ref<Running> m_waitForNextFrame, m_transition;

    DESCRIBE(MenuContentWidthClamp, UiComponent, m_transformToWatch, m_transformsToClamp, m_onOrientationChange)
};
