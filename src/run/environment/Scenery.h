#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/scene/WorldSettings.h"

// One kind of distant decoration, such as clouds: a square grid of meshes that goes along with the runner, in which
// every cell of the world always has the same look. BuildScenery owns and draws it.
struct Scenery {
    struct Placement {
        int meshIndex;
        Vector3 position;
        Quaternion rotation;
        float opacity; // at 0 it is not drawn
    };

    int ObjectCount() const { return m_numObjectsSide * m_numObjectsSide; }
    int SceneLayer() const { return std::countr_zero(m_layerMask.bits); }
    // Of one of the objects around the centre, whose y is the height of the track.
    Placement Place(int index, Vector3 centre) const;

    std::vector<Ref<Mesh>> m_meshes; // three, with their top at +z
    Ref<Material> m_material;
    LayerMask m_layerMask = LayerMask::Of(0); // a single layer
    int m_numObjectsSide = 7;
    float m_distanceApart = 60;
    float m_scaleLocalOffset = 0.06f; // how far they stray from the grid
    Vector3 m_objectScale{0.8f}, m_positionOffset;
    bool m_doRandomRotation = true, m_underWater = true;
    bool m_hasFogEffect = true; // they fade out towards the grid's edge

    DESCRIBE(Scenery, void, m_meshes, m_material, m_layerMask, m_numObjectsSide, m_distanceApart, m_scaleLocalOffset,
             m_objectScale, m_positionOffset, m_doRandomRotation, m_underWater, m_hasFogEffect)
};
