#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// Makes its object, which has a renderer with the water shader, a level surface that mirrors the scene and shows what
// lies below. Each of the two costs a small picture of the scene. All surfaces show those of the nearest one.
class Water : public Component {
public:
    ENUMERATION(Mode, Simple, Reflective, Refractive)

    // Of those that are active, not simple, and on a layer of the mask.
    static const Water* Nearest(Vector3 eye, LayerMask layers);

    Mode GetMode() const { return m_mode; }
    void SetMode(Mode mode) { m_mode = mode; }
    LayerMask ReflectedLayers() const { return m_reflectedLayers; }
    void SetReflectedLayers(LayerMask layers) { m_reflectedLayers = layers; }
    LayerMask RefractedLayers() const { return m_refractedLayers; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Mode m_mode = Mode::Simple;
    LayerMask m_reflectedLayers = LayerMask::All(), m_refractedLayers = LayerMask::All();

    DESCRIBE(Water, Component, m_mode, m_reflectedLayers, m_refractedLayers)
};

}
