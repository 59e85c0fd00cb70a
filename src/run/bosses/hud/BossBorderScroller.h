#pragma once
#include "core/Engine.h"

// Scrolls the striped border of a boss banner sideways without end, in real time. When the border has moved by one
// stripe, it jumps back, which the player can't see.
class BossBorderScroller : public Component {
protected:
    void OnEnable() override { m_positionX = GetObject().LocalPosition().x; }
    void OnUpdate() override;
    void OnDisable() override { PlaceAt(m_positionX); }

private:
    void PlaceAt(float x) const;

    // In canvas units: speed per second, and the distance after which the border jumps back.
    float m_scrollSpeed = 0, m_scrollAmount = 0;

    float m_positionX = 0, m_offset = 0;

    DESCRIBE(BossBorderScroller, Component, m_scrollSpeed, m_scrollAmount)
};
