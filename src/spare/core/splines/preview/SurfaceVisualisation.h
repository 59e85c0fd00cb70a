#pragma once
#include "core/splines/ribbon/Ribbon.h"
#include "core/splines/spline/Spline.h"
#include "engine/graphics/assets/Mesh.h"

namespace Quovell {

class SurfaceEditorDefinition;

// Draws the spline or ribbon of its object as lines, for developers. An EditableSpline or EditableRibbon is also drawn
// as a mesh.
class SurfaceVisualisation : public Component {
public:
    Ref<Object> MeshVisualisation() const { return m_meshVisualisation; }
    std::string GetMeshName() const { return Name() + "[Visualisation]"; }

protected:
    void OnUpdate() override;
    void OnDestroy() override;

    // Creates a mesh that is shown as a child of `surface`. Returns the mesh data, which are empty and must be filled
    // by the caller.
    MeshData& StartMesh(const KnotSurface& surface, const SurfaceEditorDefinition& definition);
    virtual Ref<const ISurface> CurrentSurface() const = 0;

private:
    Ref<Object> m_meshVisualisation;
    Ref<Mesh> m_mesh; // owned by this component

    DESCRIBE(SurfaceVisualisation, Component)
};

// Shows a spline as a line. An editable spline is also shown as a narrow strip.
class SplineVisualisation : public SurfaceVisualisation {
public:
    void OnSplineTypeChanged(ISpline& newSpline);
    // Creates a mesh for the spline, and updates it after every change of a knot. Returns the object that shows the
    // mesh. Needs an editable spline.
    Object& StartGeneratingMesh();
    void UpdateGeneratedMesh() { GenerateMesh(*m_editableSpline); }
    Object& GenerateMesh(const EditableSpline& spline);

protected:
    void OnStart() override;
    Ref<const ISurface> CurrentSurface() const override { return m_currentSpline; }

private:
    Ref<ISpline> m_currentSpline;
    Ref<EditableSpline> m_editableSpline;

    DESCRIBE(SplineVisualisation, SurfaceVisualisation)
};

// Draws a ribbon. The texture on the mesh repeats every 6 units in both directions.
class RibbonVisualisation : public SurfaceVisualisation {
public:
    void OnRibbonTypeChanged(IRibbon& newRibbon);
    // Creates a mesh for the ribbon, and updates it after every change of a knot. Returns the object that shows the
    // mesh. Needs an editable ribbon.
    Object& StartGeneratingMesh();
    void UpdateGeneratedMesh() { GenerateMesh(*m_editableRibbon); }
    Object& GenerateMesh(const EditableRibbon& ribbon);

protected:
    void OnStart() override;
    Ref<const ISurface> CurrentSurface() const override { return m_currentRibbon; }

private:
    Ref<IRibbon> m_currentRibbon;
    Ref<EditableRibbon> m_editableRibbon;

    DESCRIBE(RibbonVisualisation, SurfaceVisualisation)
};

}
