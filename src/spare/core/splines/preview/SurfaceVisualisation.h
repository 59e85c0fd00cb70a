#pragma once
#include "core/splines/ribbon/Ribbon.h"
#include "core/splines/spline/Spline.h"
#include "engine/graphics/assets/Mesh.h"

namespace Quovell {

class SurfaceEditorDefinition;

// Shows the spline or ribbon of its object to whoever is authoring it: always as lines, and an editable one also as a
// mesh that follows its knots. It measures that one at the start.
class SurfaceVisualisation : public Component {
public:
    Ref<Object> MeshVisualisation() const { return m_meshVisualisation; }
    std::string GetMeshName() const { return Name() + "[Visualisation]"; }

protected:
    void OnUpdate() override;
    void OnDestroy() override;

    // Emptied, and shown below that surface.
    MeshData& StartMesh(const KnotSurface& surface, const SurfaceEditorDefinition& definition);
    virtual Ref<const ISurface> CurrentSurface() const = 0;

private:
    Ref<Object> m_meshVisualisation;
    Ref<Mesh> m_mesh; // owned

    DESCRIBE(SurfaceVisualisation, Component)
};

// Its mesh is a narrow strip, which does not turn with the curve.
class SplineVisualisation : public SurfaceVisualisation {
public:
    void OnSplineTypeChanged(ISpline& newSpline);
    // Both need an editable variant to have been followed. The first also follows its knots from now on.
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

// The picture on its mesh repeats every 6 units, along and across.
class RibbonVisualisation : public SurfaceVisualisation {
public:
    void OnRibbonTypeChanged(IRibbon& newRibbon);
    // Both need an editable variant to have been followed. The first also follows its knots from now on.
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
