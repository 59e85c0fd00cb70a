#include "run/environment/WaterAlpha.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "run/lanes/WorldCollector.h"

REGISTER_TYPE(WaterAlpha);

void WaterAlpha::OnCreate() {
    WorldCollector::MarkAsMovable(GetObject());
    if (!m_targetPlane) return;
    MeshRenderer& plane = m_targetPlane->Get<MeshRenderer>();
    const float width = plane.GetMesh()->GetBounds().Size().x * m_targetPlane->LocalScale().x;
    m_textureTileWidth = width / plane.OwnMaterial().TextureScale(mainTextureProperty).x;
}

void WaterAlpha::OnUpdate() {
    if (!m_targetPlane) return;
    Material& material = m_targetPlane->Get<MeshRenderer>().OwnMaterial();
    const Vector3 position = GetObject().Position();
    const auto scroll = [&](PropertyId picture, Vector2& scrolled, Vector2 speed) {
        scrolled += speed * Clock::FrameTime();
        const Vector2 offset = scrolled - Vector2(position.x, position.z) / m_textureTileWidth;
        material.SetTextureOffset(picture, {std::fmod(offset.x, 1.0f), std::fmod(offset.y, 1.0f)});
    };
    scroll(mainTextureProperty, m_scrollValueA, m_scrollSpeedA);
    scroll(PropertyId("_SecondTex"), m_scrollValueB, m_scrollSpeedB);
}
