#pragma once
#include "core/Engine.h"

// Scrolls the two textures of a water plane, each at its own speed. When the plane moves, the textures keep their
// places in the world.
class WaterAlpha : public Component {
protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Ref<Object> m_targetPlane;
    Vector2 m_scrollSpeedA, m_scrollSpeedB; // in tiles per second

    Vector2 m_scrollValueA, m_scrollValueB;
    float m_textureTileWidth = 1;

    DESCRIBE(WaterAlpha, Component, m_targetPlane, m_scrollSpeedA, m_scrollSpeedB)
};
