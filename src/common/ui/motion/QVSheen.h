#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Rectangle;
}

ENUMERATION(RectCorners, BottomLeft, TopLeft, TopRight, BottomRight)

// Sweeps a highlight from one corner of an image to another. The game's time scale changes the speed.
class QVSheen : public Component {
public:
    void StartSheen(bool activateFirst = false);
    void StopSheen();

protected:
    void OnEnable() override;
    void OnDisable() override { StopSheen(); }

private:
    Routine Sweep();
    void Place(float share);

    Ref<Image> m_sheenMask;
    Ref<Rectangle> m_sheenTarget;
    Curve m_shineCurve = Curve::Line(0, 0, 1, 1);
    float m_shineSpeed = 0.5f; // sweeps per second
    RectCorners m_startCorner = RectCorners::BottomLeft, m_endCorner = RectCorners::TopRight;
    bool m_onEnable = false, m_disableOnFinish = false;
    float m_delay = 0;
    CallbackList<> OnShineStarted, OnShineFinished;

    Ref<Running> m_sweep;

    DESCRIBE(QVSheen, Component, m_sheenMask, m_sheenTarget, m_shineCurve, m_shineSpeed, m_startCorner, m_endCorner,
             m_onEnable, m_disableOnFinish, m_delay, OnShineStarted, OnShineFinished, StartSheen, StopSheen)
};
