#pragma once
#include "run/track/scenery/LocationGenerator.h"
#include "run/track/scenery/ProceduralMesh_Pool.h"
#include "run/track/scenery/ProceduralMesh_SetupType.h"

// Settings for one type of prop that a ProceduralMesh_Placement places on its surfaces.
struct ProceduralMesh_Type {
    virtual ~ProceduralMesh_Type() = default;

    // Returns null if the loaded zone has no such pool.
    Ref<ProceduralMesh_Pool> MeshPool() const;
    bool HasValidSetup() const { return bool(MeshPool()); }
    std::string GetErrorMessage() const;
    virtual const ProceduralMesh_SetupType& Deviations() const = 0;

    Ref<Quovell::PrefabPoolType> m_meshPoolType;
    int m_seed = 0;    // if 0, the seed depends on the position of the ProceduralMesh_Placement
    float m_ratio = 1; // props with ratio 2 appear twice as often as props with ratio 1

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
    bool m_inverseBias = false; // if true, props stand everywhere except between m_biasMin and m_biasMax

    DESCRIBE(ProceduralMesh_TypeRibbonRandom, ProceduralMesh_TypeRandom, m_biasMin, m_biasMax, m_biasType,
             m_biasDensity, m_inverseBias)
};
