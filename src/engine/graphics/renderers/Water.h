#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/WorldSettings.h"

namespace engine {

// Makes its object a horizontal water surface that reflects the scene and shows what lies below. The object needs a
// renderer with the water shader.
// The scene is drawn again for the reflection and for the view below the surface, but only for the nearest water. All
// other water surfaces show the same two pictures.
class Water : public Component {
public:
    ENUMERATION(Mode, Simple, Reflective, Refractive)

    // Returns the nearest active water on one of these layers, or null. Ignores water in Mode::Simple.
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
