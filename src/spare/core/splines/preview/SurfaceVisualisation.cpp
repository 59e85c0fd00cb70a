/*
 * Builds strips of quads along editable splines and ribbons, and rebuilds them when a knot
 * changes. A type change moves the event handlers to the new surface and, if that is editable,
 * generates its mesh. Each generation starts with StartMesh, which clears the mesh data and sets
 * the time for storing, and AddQuad then appends the quads. StoreMesh acts once that time has
 * passed, so another knot change before then delays it.
 */
#include "spare/core/splines/preview/SurfaceVisualisation.h"
#include "core/splines/preview/EditorDefinitions.h"
#include "engine/graphics/renderers/MeshRenderer.h"

namespace Quovell {

REGISTER_TYPE(SurfaceVisualisation);
REGISTER_TYPE(SplineVisualisation);
REGISTER_TYPE(RibbonVisualisation);

namespace {

constexpr float stripRepeats = 2; // texture repeats per unit of length
constexpr float ribbonPictureSize = 6;

struct Corner {
    Vector3 position;
    Vector2 uv;
};

// The corners become vertices 0 to 3 in the order of the parameters, and the triangles 0-1-2 and
// 0-3-1 share the diagonal from nearLeft to farRight. The cross product of the diagonals gives one
// normal for all four, even if the quad is not flat.
void AddQuad(MeshData& mesh, Corner nearLeft, Corner farRight, Corner nearRight, Corner farLeft) {
    const Vector3 normal =
        Normalised(Cross(farRight.position - nearLeft.position, nearRight.position - farLeft.position));
    // Must run before the vertices are added, as their old count is the base: with 4 vertices
    // present, the indices are 4, 5, 6, 4, 7, 5.
    for (const std::uint32_t corner : {0, 1, 2, 0, 3, 1})
        mesh.indices.push_back(std::uint32_t(mesh.vertices.size()) + corner);
    for (const Corner& corner : {nearLeft, farRight, nearRight, farLeft})
        mesh.vertices.push_back({corner.position, normal, corner.uv});
}

// With 3 knots and a quality of 2, visits 0 to 0.5 and 0.5 to 1 after knot 0, then the same after
// knot 1. The last knot starts no segment, and fewer than 2 knots give no steps.
void ForEachStep(int knotCount, int quality, const std::function<void(KnotT from, KnotT to)>& visit) {
    for (int knot = 0; knot < knotCount - 1; ++knot)
        for (int step = 0; step < quality; ++step)
            visit({knot, float(step) / quality}, {knot, float(step + 1) / quality});
}

}

void SurfaceVisualisation::StoreMesh() {
    if (!m_meshVisualisation || !m_storeGeneratedMeshTime || DateTime::LocalNow() < *m_storeGeneratedMeshTime) return;
    StoreGeneratedMesh(*m_mesh);
    m_storeGeneratedMeshTime.reset();
}

void SurfaceVisualisation::OnDestroy() {
    if (m_mesh) m_mesh->Destroy();
}

MeshData& SurfaceVisualisation::StartMesh(const KnotSurface& surface, const SurfaceEditorDefinition& definition) {
    if (!m_mesh) m_mesh = Asset::Make<Mesh>(GetMeshName());
    if (!m_meshVisualisation) {
        m_meshVisualisation = Object::Make(GetMeshName());
        MeshRenderer& renderer = m_meshVisualisation->Add<MeshRenderer>();
        renderer.SetMesh(m_mesh);
        renderer.SetMaterial(definition.VisualisationMaterial());
    }
    // The vertices are in the local space of the surface, so the object must follow the surface's
    // transform. Set on each call, because the surface can be a different one.
    m_meshVisualisation->SetParent(surface.GetObject(), Keep::Local);
    m_storeGeneratedMeshTime = DateTime::LocalNow().AddSeconds(definition.GeneratedMeshesSaveDelaySeconds());
    MeshData& mesh = m_mesh->Edit();
    mesh.Clear();
    return mesh;
}

void SplineVisualisation::OnSplineTypeChanged(ISpline& newSpline) {
    const auto follow = Bind<&SplineVisualisation::OnSplineTypeChanged>(this);
    // Both handlers must leave the old spline before the members change; otherwise it could still
    // trigger updates here.
    if (m_currentSpline) m_currentSpline->OnSplineTypeChanged().Remove(follow);
    if (m_editableSpline)
        m_editableSpline->OnSplineKnotsUpdated().Remove(Bind<&SplineVisualisation::UpdateGeneratedMesh>(this));
    m_currentSpline = newSpline;
    newSpline.OnSplineTypeChanged().Add(follow);
    if (!m_currentSpline.As<EditableSpline>()) return;
    m_editableSpline = m_currentSpline.As<EditableSpline>();
    StartGeneratingMesh();
}

Object& SplineVisualisation::StartGeneratingMesh() {
    const auto update = Bind<&SplineVisualisation::UpdateGeneratedMesh>(this);
    m_editableSpline->OnSplineKnotsUpdated().Remove(update); // in case `update` has been added before
    m_editableSpline->OnSplineKnotsUpdated().Add(update);
    return GenerateMesh(*m_editableSpline);
}

Object& SplineVisualisation::GenerateMesh(const EditableSpline& spline) {
    const SplineEditorDefinition& definition = SplineEditorDefinition::Default();
    // Added on both sides, so the strip is twice GeneratedMeshWidth wide: a value of 0.1 gives
    // 0.2.
    const Vector3 aside = Direction::right * definition.GeneratedMeshWidth();
    MeshData& mesh = StartMesh(spline, definition);
    float v = 0;
    ForEachStep(spline.KnotCount(), definition.GeneratedMeshQuality(), [&](KnotT from, KnotT to) {
        const Vector3 near = spline.GetLocalPosFromKnotT(from), far = spline.GetLocalPosFromKnotT(to);
        const float farV = v + stripRepeats * Distance(near, far);
        AddQuad(mesh, {near - aside, {0, v}}, {far + aside, {1, farV}}, {near + aside, {1, v}},
                {far - aside, {0, farV}});
        v = farV;
    });
    return *MeshVisualisation();
}

void RibbonVisualisation::OnRibbonTypeChanged(IRibbon& newRibbon) {
    const auto follow = Bind<&RibbonVisualisation::OnRibbonTypeChanged>(this);
    if (m_currentRibbon) m_currentRibbon->OnRibbonTypeChanged().Remove(follow);
    if (m_editableRibbon)
        m_editableRibbon->OnRibbonKnotsUpdated().Remove(Bind<&RibbonVisualisation::UpdateGeneratedMesh>(this));
    m_currentRibbon = newRibbon;
    newRibbon.OnRibbonTypeChanged().Add(follow);
    if (!m_currentRibbon.As<EditableRibbon>()) return;
    m_editableRibbon = m_currentRibbon.As<EditableRibbon>();
    StartGeneratingMesh();
}

Object& RibbonVisualisation::StartGeneratingMesh() {
    const auto update = Bind<&RibbonVisualisation::UpdateGeneratedMesh>(this);
    m_editableRibbon->OnRibbonKnotsUpdated().Remove(update); // in case `update` has been added before
    m_editableRibbon->OnRibbonKnotsUpdated().Add(update);
    return GenerateMesh(*m_editableRibbon);
}

Object& RibbonVisualisation::GenerateMesh(const EditableRibbon& ribbon) {
    using enum RibbonAlignment;
    const RibbonEditorDefinition& definition = RibbonEditorDefinition::Default();
    const auto corner = [&](RibbonAlignment side, KnotT place, float v) {
        const Vector3 position = ribbon[side].GetLocalPosFromKnotT(place);
        // The distance from the centre line, with the sign of the number behind `side`. The centre
        // itself gets 0, and an edge 3 units away gets a u of 3 / 6 = 0.5 in size.
        const float across = int(side) * Distance(position, ribbon[Center].GetLocalPosFromKnotT(place));
        return Corner{position, {across / ribbonPictureSize, v}};
    };
    MeshData& mesh = StartMesh(ribbon, definition);
    float v = 0;
    ForEachStep(ribbon.KnotCount(), definition.GeneratedMeshQuality(), [&](KnotT from, KnotT to) {
        // Both halves take v from the length of the centre line, so their textures meet there
        // although the outer edges of a bend differ in length.
        const float step = Distance(ribbon[Center].GetLocalPosFromKnotT(from), ribbon[Center].GetLocalPosFromKnotT(to));
        const float farV = v + step / ribbonPictureSize;
        for (const auto& [left, right] : {std::pair(Center, Right), std::pair(Left, Center)})
            AddQuad(mesh, corner(left, from, v), corner(right, to, farV), corner(right, from, v),
                    corner(left, to, farV));
        v = farV;
    });
    return *MeshVisualisation();
}

}
