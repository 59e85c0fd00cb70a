/*
 * Turns a spline or ribbon into lines for the current frame. Draw detects the kind of surface,
 * asks the matching editor definition for a band of settings, and draws nothing if it gets null. A
 * Pen then carries the surface and the depth-test choice through the drawing helpers. They work in
 * local space and end in Pen::Line, the one place that converts to world space and picks the line
 * renderer.
 */
#include "core/splines/preview/SurfaceDrawer.h"
#include "core/scene/DebugArrow.h"
#include "core/splines/curves/BoundsUtilities.h"
#include "core/splines/preview/EditorDefinitions.h"
#include "core/splines/preview/FrontLines.h"
#include "core/splines/ribbon/IRibbon.h"
#include "core/splines/spline/ISpline.h"

namespace Quovell::SurfaceDrawer {
namespace {

constexpr float knotSizeUnit = 0.1f;

// Draws lines of a spline or ribbon. All coordinates are in the local space of the spline or ribbon.
struct Pen {
    void Line(Vector3 from, Vector3 to, Colour colour, float thickness = 1) const {
        from = surface.TransformPoint(from);
        to = surface.TransformPoint(to);
        if (depthTested) DebugArrow::DrawDebugLine(from, to, colour, thickness);
        else FrontLines::Add(from, to, colour, thickness);
    }

    // Relies on each bit of a corner's index standing for one axis, so corners whose indexes
    // differ in one bit share an edge. Testing the bit draws each of the 12 edges once: corner 5
    // draws to corners 4 and 1, and neither draws back.
    void Box(const Bounds& box, Colour colour) const {
        std::array<Vector3, 8> corners;
        BoundsUtilities::UpdateBoundsCorners(box, corners);
        for (int corner = 0; corner < 8; ++corner)
            for (const int axis : {1, 2, 4})
                if (corner & axis) Line(corners[corner], corners[corner ^ axis], colour);
    }

    void Segment(const SplineRuntimeComponent& curve, int knot, const SingleSplineRenderQualitySettings& look) const {
        const auto pointAt = [&](int step) {
            return curve.GetLocalPosFromKnotT({knot, float(step) / look.m_renderQuality});
        };
        // With a quality of 4, the lines end at t = 0.25, 0.5, 0.75 and 1, so the last one reaches
        // the next knot.
        for (int step = 0; step < look.m_renderQuality; ++step)
            Line(pointAt(step), pointAt(step + 1), look.m_displayColour, look.m_lineThickness);
        // With 4 normals the ratios are 0, 0.25, 0.5 and 0.75. Ratio 1 is left to the next
        // segment, so no normal is drawn twice, and the last knot of the curve gets none.
        for (int i = 0; i < look.m_normalsPerKnot; ++i) {
            const LightweightTransform at =
                curve.GetLocalTransformFromLinearRatio({knot, float(i) / look.m_normalsPerKnot});
            Line(at.Location(), at.Location() + at.Up() * look.m_normalLength, look.m_normalColour,
                 look.m_normalThickness);
        }
        if (!look.m_displaySplineControlCage) return;
        const SplineControlPoints cage = curve.GetControlsForKnots(knot, knot + 1);
        Line(cage.m_controlPt0, cage.m_controlPt1, Colours::white);
        Line(cage.m_controlPt1, cage.m_controlPt2, Colours::white);
        Line(cage.m_controlPt2, cage.m_controlPt3, Colours::white);
    }

    void Curve(const SplineRuntimeComponent& curve, const SingleSplineRenderQualitySettings& look) const {
        // Knots bound the segments, so 5 knots give 4 segments. A quality of 0 hides the whole
        // curve, including its normals and control cage.
        for (int knot = 0; knot < curve.KnotCount() - 1 && look.m_renderQuality > 0; ++knot) Segment(curve, knot, look);
    }

    void Centre(const SplineRuntimeComponent& curve, const SplineRenderQualitySetting& band) const {
        Curve(curve, band.m_centreSpline);
        // The box must be local, because Line transforms its corners to world space.
        if (band.m_renderBoundingBoxes) Box(surface.GetBoundingBox(/*inWorldSpace=*/false), band.m_knotTailColour);
        // The colour blends from head to tail: with 5 knots, knot 1 is a quarter of the way.
        for (int knot = 0; knot < curve.KnotCount() && band.m_displayKnotHandles; ++knot)
            Box({curve.KnotAt(knot).Position(), Vector3(band.m_knotSize * knotSizeUnit)},
                Lerp(band.m_knotHeadColour, band.m_knotTailColour, InverseLerp(0, curve.KnotCount() - 1, knot)));
    }

    const ISurface& surface;
    bool depthTested;
};

void DrawRibbon(const IRibbon& ribbon, const RibbonRenderQualitySetting& band) {
    const Pen pen{ribbon, RibbonEditorDefinition::Default().RenderWithDepthTest()};
    const RibbonSubSpline &left = ribbon[RibbonAlignment::Left], &right = ribbon[RibbonAlignment::Right];
    pen.Centre(ribbon.Centre(), band);
    pen.Curve(left, band.m_leftSplineQuality);
    pen.Curve(right, band.m_rightSplineQuality);
    // These cross lines join the two sides and borrow the look of the centre curve.
    for (int knot = 0; knot < ribbon.KnotCount() && band.m_showLinesAtKnots; ++knot)
        pen.Line(left.KnotAt(knot).Position(), right.KnotAt(knot).Position(), band.m_centreSpline.m_displayColour,
                 band.m_centreSpline.m_lineThickness);
}

}

void Draw(const ISurface& surface, bool isSelected) {
    const Bounds box = surface.GetBoundingBox(/*inWorldSpace=*/true);
    if (const auto* ribbon = dynamic_cast<const IRibbon*>(&surface)) {
        if (const auto* band = RibbonEditorDefinition::ShouldRender(box, isSelected)) DrawRibbon(*ribbon, *band);
    } else if (const auto* spline = dynamic_cast<const ISpline*>(&surface)) {
        if (const auto* band = SplineEditorDefinition::ShouldRender(box, isSelected))
            Pen{surface, SplineEditorDefinition::Default().RenderWithDepthTest()}.Centre(*spline, *band);
    }
}

}
