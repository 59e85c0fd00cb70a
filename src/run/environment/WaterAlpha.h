#pragma once
#include "core/Engine.h"

// Lets the two pictures of a plane on the water drift, each at its own speed, wherever its object is moved.
class WaterAlpha : public Component {
protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Ref<Object> m_targetPlane;
    Vector2 m_scrollSpeedA, m_scrollSpeedB; // tiles a second

    Vector2 m_scrollValueA, m_scrollValueB;
    float m_textureTileWidth = 1;

    DESCRIBE(WaterAlpha, Component, m_targetPlane, m_scrollSpeedA, m_scrollSpeedB)
};
