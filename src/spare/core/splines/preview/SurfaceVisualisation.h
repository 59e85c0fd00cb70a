#pragma once
#include "core/splines/ribbon/Ribbon.h"
#include "core/splines/spline/Spline.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/text/Date.h"

namespace Quovell {

class SurfaceEditorDefinition;

// Shows an EditableSpline or EditableRibbon as a mesh. For tools that edit splines: they call OnSplineTypeChanged or
// OnRibbonTypeChanged once, and StoreMesh in every frame.
class SurfaceVisualisation : public Component {
public:
    Ref<Object> MeshVisualisation() const { return m_meshVisualisation; }
    std::string GetMeshName() const { return Name() + "[Visualisation]"; }
    // Stores the mesh once, when it has not changed for a while.
    void StoreMesh();
    virtual void StoreGeneratedMesh(Mesh& /*mesh*/) {}

protected:
    void OnDestroy() override;

    // Creates a mesh that is shown as a child of `surface`. Returns the mesh data, which are empty and must be filled
    // by the caller.
    MeshData& StartMesh(const KnotSurface& surface, const SurfaceEditorDefinition& definition);

private:
    Ref<Object> m_meshVisualisation;
    Ref<Mesh> m_mesh; // owned by this component
    std::optional<DateTime> m_storeGeneratedMeshTime;

    DESCRIBE(SurfaceVisualisation, Component)
};

// Shows a spline as a narrow strip.
class SplineVisualisation : public SurfaceVisualisation {
public:
    void OnSplineTypeChanged(ISpline& newSpline);
    // Creates a mesh for the spline, and updates it after every change of a knot. Returns the object that shows the
    // mesh. Needs an editable spline.
    Object& StartGeneratingMesh();
    void UpdateGeneratedMesh() { GenerateMesh(*m_editableSpline); }
    Object& GenerateMesh(const EditableSpline& spline);

private:
    Ref<ISpline> m_currentSpline;
    Ref<EditableSpline> m_editableSpline;

    DESCRIBE(SplineVisualisation, SurfaceVisualisation)
};

// Shows a ribbon. The texture on the mesh repeats every 6 units in both directions.
class RibbonVisualisation : public SurfaceVisualisation {
public:
    void OnRibbonTypeChanged(IRibbon& newRibbon);
    // Creates a mesh for the ribbon, and updates it after every change of a knot. Returns the object that shows the
    // mesh. Needs an editable ribbon.
    Object& StartGeneratingMesh();
    void UpdateGeneratedMesh() { GenerateMesh(*m_editableRibbon); }
    Object& GenerateMesh(const EditableRibbon& ribbon);

private:
    Ref<IRibbon> m_currentRibbon;
    Ref<EditableRibbon> m_editableRibbon;

    DESCRIBE(RibbonVisualisation, SurfaceVisualisation)
};

}
