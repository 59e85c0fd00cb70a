#pragma once
#include "run/track/scenery/LocationGenerator.h"
#include "run/track/scenery/ProceduralMesh_Pool.h"
#include "run/track/scenery/ProceduralMesh_SetupType.h"

// One kind of prop in a placement.
struct ProceduralMesh_Type {
    virtual ~ProceduralMesh_Type() = default;

    // Of the zone that is loaded; none if it has no such.
    Ref<ProceduralMesh_Pool> MeshPool() const;
    bool HasValidSetup() const { return bool(MeshPool()); }
    std::string GetErrorMessage() const;
    virtual const ProceduralMesh_SetupType& Deviations() const = 0;

    Ref<Quovell::PrefabPoolType> m_meshPoolType;
    int m_seed = 0;    // at 0 the layout depends on where the placement stands
    float m_ratio = 1; // its share among the placement's types

    DESCRIBE(ProceduralMesh_Type, void, m_meshPoolType, m_seed, m_ratio)
};

struct ProceduralMesh_TypeGrid : ProceduralMesh_Type {
    const ProceduralMesh_SetupType& Deviations() const override;

    Ref<ProceduralMesh_SetupTypeGrid> m_setup;

    DESCRIBE(ProceduralMesh_TypeGrid, ProceduralMesh_Type, m_setup)
};

struct ProceduralMesh_TypeRandom : ProceduralMesh_Type {
    const ProceduralMesh_SetupType& Deviations() const override;

    Ref<ProceduralMesh_SetupTypeRandom> m_setup;

    DESCRIBE(ProceduralMesh_TypeRandom, ProceduralMesh_Type, m_setup)
};

struct ProceduralMesh_TypeRibbonRandom : ProceduralMesh_TypeRandom {
    float m_biasMin = LocationGenerator::BiasLeftEdge, m_biasMax = LocationGenerator::BiasRightEdge;
    LocationGenerator::BiasType m_biasType = LocationGenerator::BiasType::WidthRatio;
    LocationGenerator::BiasDensity m_biasDensity = LocationGenerator::BiasDensity::Even;
    bool m_inverseBias = false; // everywhere but in that band

    DESCRIBE(ProceduralMesh_TypeRibbonRandom, ProceduralMesh_TypeRandom, m_biasMin, m_biasMax, m_biasType,
             m_biasDensity, m_inverseBias)
};
