#pragma once
#include "core/Engine.h"

// Moves a striped border of the boss's banners sideways for ever, in real time: by one period of its pattern, and anew.
class BossBorderScroller : public Component {
protected:
    void OnEnable() override { m_positionX = GetObject().LocalPosition().x; }
    void OnUpdate() override;
    void OnDisable() override { PlaceAt(m_positionX); }

private:
    void PlaceAt(float x) const;

    float m_scrollSpeed = 0, m_scrollAmount = 0; // authored, both with the same sign

    float m_positionX = 0, m_offset = 0;

    DESCRIBE(BossBorderScroller, Component, m_scrollSpeed, m_scrollAmount)
};
