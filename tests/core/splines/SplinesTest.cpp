/*
 * Tests splines and ribbons from the curve formulas up to searches, metadata and the editor's
 * drawing. Most tests build a straight or turning surface from knots, change it or bake it into
 * other variants, and compare positions that can be worked out by hand. The editable variant reads
 * live knots, so changes there need an update call before they show, while baked variants keep
 * what they were given. Ribbons have a left, centre and right line, and places on them are given
 * by distance, by ratio or by knot and share.
 */
#include "core/splines/curves/Bezier.h"
#include "core/splines/curves/CatmullRom.h"
#include "core/splines/metadata/MetadataValueType.h"
#include "core/splines/preview/EditorDefinitions.h"
#include "core/splines/ribbon/RibbonRuntimeComponent.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Painter.h"
#include "support/CoreTest.h"
#include "support/IsNear.h"
#include "support/TestSurfaces.h"

namespace {

using namespace Quovell;
using namespace TestSurfaces;
using enum RibbonAlignment;
using SplinesTest = CoreTest;

// Returns the knots of a quarter circle to the left, with a radius of 24.
Knots QuarterTurn() {
    Knots knots;
    // Makes 17 knots, 5.625 degrees apart. The first is at the origin and the last at (-24, 0,
    // 24), since the centre of the circle is 24 to the left.
    for (int i = 0; i <= 16; ++i) {
        const Quaternion heading = FromEuler(0, -90.0f * i / 16, 0);
        knots.emplace_back((heading * Direction::right + Direction::left) * 24.0f, heading);
    }
    return knots;
}

// An S whose middle is (5, 0, 5), exactly on the chord. A measurement that halves the curve and
// stops when the middle meets the chord would return the chord's 14.1 and not 16.8.
const SplineControlPoints evenS{{0, 0, 0}, {0, 0, 10}, {10, 0, 0}, {10, 0, 10}};

TEST(Curves, AreMeasuredTrulyEvenWhereTheMiddleLiesOnTheChord) {
    EXPECT_NEAR(Bezier::CalculateLength(evenS), Bezier::CalculateLengthBruteForce(evenS, 1000), 0.01f);
    EXPECT_NEAR(Bezier::CalculateLength(evenS), 16.8f, 0.05f);
    const SplineControlPoints line{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}};
    EXPECT_FLOAT_EQ(Bezier::CalculateLength(line), 3);
    // A Catmull-Rom curve runs between its two middle points only, so the same four points give 1
    // where Bezier gives 3.
    EXPECT_FLOAT_EQ(CatmullRom::CalculateLength(line), 1);
}

TEST(Curves, SplitIntoTheSameCurveAndFitTheirBoxes) {
    const auto [first, second] = Bezier::SplitSpline(evenS, 0.25f);
    EXPECT_THAT(Bezier::PointAlongSpline(0.4f, first), IsNear(Bezier::PointAlongSpline(0.1f, evenS), 1e-4f));
    // The second part covers 0.25 to 1, so its 0.6 is 0.25 + 0.6 * 0.75 = 0.7 of the whole. In the
    // first part, 0.4 * 0.25 = 0.1.
    EXPECT_THAT(Bezier::PointAlongSpline(0.6f, second), IsNear(Bezier::PointAlongSpline(0.7f, evenS), 1e-4f));
    const auto [head, tail] = Bezier::SplitSpline(evenS, 0.5f);
    EXPECT_THAT(Bezier::PointAlongSpline(0.5f, Bezier::CombineSplines(head, tail)), IsNear(head.m_controlPt3, 1e-4f));

    // The control points reach x = 4, but the curve itself only 3, at its middle: (3 * 4 + 3 * 4)
    // / 8. The boxes must fit the curve and not the control points.
    const SplineControlPoints bow{{0, 0, 0}, {4, 0, 2}, {4, 0, 8}, {0, 0, 10}};
    EXPECT_THAT(Bezier::CalculateBoundsAxisAligned(4, bow).Max(), IsNear(Vector3(3, 0, 10), 0.01f));
    EXPECT_THAT(Bezier::CalculateBounds(4, bow)[6], IsNear(Vector3(3, 0, 10), 0.01f));
}

TEST_F(SplinesTest, AllVariantsOfARibbonMeasureATurnAndAgreeOnItsPoints) {
    const IRibbon& editable = *MakeRibbon(QuarterTurn(), 2).GetRibbon();
    const IRibbon* variants[] = {&editable, &Bake<InertRibbon>(editable), &Bake<SegmentedRibbon>(editable)};
    for (const IRibbon* ribbon : variants) {
        SCOPED_TRACE(ribbon->ToText());
        // Halfway round, the place is at 24 * cos 45° - 24 = -7.03 and 24 * sin 45° = 16.97.
        EXPECT_THAT(ribbon->GetWorldTransformFromRibbonT(0.5f).Location(), IsNear(Vector3(-7.03f, 0, 16.97f), 0.05f));
        // The turn goes left, so the left edge has the radius 22, the centre 24 and the right edge
        // 26. A quarter circle is the radius times 1.571.
        for (const auto [side, length] : {std::pair(Left, 34.6f), {Center, 37.7f}, {Right, 40.8f}}) {
            EXPECT_NEAR((*ribbon)[side].Length(), length, 0.07f);
            // The distances run past the end of the longest edge, 40.8, so the variants must also
            // agree on what lies beyond the end.
            for (float distance = 0; distance < 42; distance += 0.7f)
                EXPECT_THAT(
                    ribbon->GetRibbonLocationFromDistance(distance, side).GetLocalTransform().Location(),
                    IsNear(editable.GetRibbonLocationFromDistance(distance, side).GetLocalTransform().Location(),
                           0.05f));
        }
    }
}

TEST_F(SplinesTest, KnotsTurnOntoTheCurveAndKeepTheirRoll) {
    Knots knots = Straight(3, 10);
    for (int i = 0; i < 4; ++i) knots[i].SetOrientation(FromEuler(0, 0, 10.0f * i));
    // The first knot looks 40 degrees to the side and has no roll. It is expected to end up at 0,
    // looking along the curve, while the others keep their rolls of 10, 20 and 30 degrees.
    knots[0].SetOrientation(FromEuler(0, 40, 0));
    const ISpline& spline = *MakeSpline(knots).GetSpline();
    for (int i = 0; i < 4; ++i)
        EXPECT_LT(Angle(spline.KnotAt(i).Transform().Orientation(), FromEuler(0, 0, 10.0f * i)), 0.2f) << i;
}

TEST_F(SplinesTest, ParametersAndRatiosConvertBothWaysEvenInVeryFineTables) {
    for (const int entries : {10, 1000, 5000}) {
        const RibbonSubSpline& curve = MakeRibbon(Straight(1, 10), 1, entries).GetRibbon()->Centre();
        // Steps of 1/64 are exact in binary, so the loop reaches the share 1 itself.
        for (float share = 0; share <= 1; share += 1 / 64.0f) {
            EXPECT_NEAR(curve.GetLocalPosFromLinearRatio({0, share}).z, 10 * share, 0.1f);
            EXPECT_NEAR(curve.GetLinearRatioFromKnotT(curve.GetKnotTFromLinearRatio({0, share})).T, share, 0.002f);
        }
    }
}

TEST_F(SplinesTest, OnlyDirtyKnotsAndThoseBeforeThemAreMeasuredAgain) {
    auto& spline = *MakeSpline(Straight(3, 10)).GetSpline().As<EditableSpline>();
    const InertSpline& baked = Bake<InertSpline>(spline);
    // Doubling the positions makes each segment 20 long, but this alone does not mark the knots as
    // dirty.
    for (const Ref<SplineKnot>& knot : spline.Knots()) knot->GetObject().SetLocalPosition(knot->Position() * 2.0f);
    spline.Knots()[2]->SetLengthDirty();
    spline.RecalculateLength(/*force=*/false);
    // Knot 2 is dirty, so its segment and the one that leads to it are measured again as 20 each.
    // The first segment keeps its old 10.
    EXPECT_NEAR(spline.Length(), 10 + 20 + 20, 0.01f);
    EXPECT_NEAR(baked.Length(), 30, 0.01f);
}

TEST_F(SplinesTest, AKnotMayKeepItsOwnWidthAndHandles) {
    Ribbon& holder = MakeRibbon(Straight(2, 10), 2);
    auto& ribbon = *holder.GetRibbon().As<EditableRibbon>();
    RibbonKnot& own = *ribbon.Knots()[1];
    // Turned by 90 degrees, the knot has its right side towards negative z. The right edge
    // therefore lies at 10 - 2 = 8.
    own.GetObject().SetLocalRotation(FromEuler(0, 90, 0));
    own.SetWidthOnSubKnots();
    own.SetOverrideSubKnotOffset(true);
    own.SetOverrideSubKnotHandles(true);
    own[Right].SetWorldControlPointNext({4, 0, 11});
    // Sets the width for the whole ribbon. The middle knot must keep its own 2, and the last knot
    // moves its edge out to 5.
    ribbon.SetWidths(5, 5);
    own.KnotUpdated();
    EXPECT_THAT(ribbon.KnotAt(1, Right).Position(), IsNear(Vector3(0, 0, 8), 1e-4f));
    // The handle was given in world space as (4, 0, 11). Relative to the edge knot at (0, 0, 8) it
    // is (4, 0, 3).
    EXPECT_THAT(ribbon.KnotAt(1, Right).TangentNext(), IsNear(Vector3(4, 0, 3), 1e-4f));
    EXPECT_THAT(ribbon.KnotAt(1, Left).TangentNext(), IsNear(Direction::right, 1e-4f));
    EXPECT_THAT(ribbon.KnotAt(2, Right).Position(), IsNear(Vector3(5, 0, 20), 1e-4f));
}

TEST_F(SplinesTest, AKnotHasAPlaceOnItsOwnSurfaceAlone) {
    auto& ribbon = *MakeRibbon(Straight(2, 10), 2).GetRibbon().As<EditableRibbon>();
    auto& spline = *MakeSpline(Straight(2, 10)).GetSpline().As<EditableSpline>();
    const std::vector<Ref<RibbonKnot>>& knots = ribbon.Knots();
    EXPECT_EQ(ribbon.GetKnotAfter(*knots[1]), knots[2]);
    EXPECT_EQ(ribbon.GetKnotBefore(*knots[1]), knots[0]);
    EXPECT_FALSE(ribbon.GetKnotAfter(*knots[2]));
    EXPECT_EQ(spline.GetKnotIndex(*spline.Knots()[1]), 1);
    EXPECT_THROW(ribbon.GetKnot(3, Left), std::out_of_range);

    const ExpectedErrors errors;
    // A knot of another surface gives no neighbour here and the index -1 below, each with a logged
    // error. An index past the end throws instead.
    EXPECT_FALSE(ribbon.GetKnotAfter(*MakeRibbon(Straight(2, 10), 2).GetRibbon().As<EditableRibbon>()->Knots()[0]));
    EXPECT_EQ(spline.GetKnotIndex(*MakeSpline(Straight(2, 10)).GetSpline().As<EditableSpline>()->Knots()[0]), -1);
    EXPECT_THAT(errors.Texts(), testing::Each(testing::HasSubstr(" not us ")));
    EXPECT_THAT(errors.Texts(), testing::SizeIs(2));
}

TEST_F(SplinesTest, ACopiedRibbonHasKnotsOfItsOwn) {
    Ribbon& original = MakeRibbon(Straight(2, 10), 2);
    const IRibbon& copy = *CopyOf(original).GetRibbon();
    // With the original gone, the copy can only answer from its own knots.
    original.GetObject().DestroyNow();
    EXPECT_THAT(copy[Right].GetLocalPosFromLinearRatio({1, 1}), IsNear(Vector3(2, 0, 20), 0.01f));
}

TEST_F(SplinesTest, SearchesOnATurnedSplineFindTheSamePlaceInEveryVariant) {
    Spline& holder = MakeSpline(QuarterTurn());
    // The pose makes local and world space differ, so a search that mixes them up fails.
    holder.GetObject().SetPose({5, 1, -3}, FromEuler(0, 50, 0));
    const ISpline& editable = *holder.GetSpline();
    const ISpline* variants[] = {&editable, &Bake<InertSpline>(editable), &Bake<SegmentedSpline>(editable)};
    for (const ISpline* spline : variants) {
        SCOPED_TRACE(spline->ToText());
        for (const float distance : {30.0f, 6.0f, 19.5f}) {
            const LightweightTransform there = editable.GetWorldTransformFromDistance(distance);
            // Three units to the right of the curve, the nearest place is still the one at this
            // distance.
            const Vector3 beside = there.Location() + there.Right() * 3.0f;
            const SurfaceLocation nearest = spline->FindNearestSurfaceLocationFromWorld(beside);
            // The local position is measured along the surface, so its z is the distance from the
            // start.
            EXPECT_NEAR(nearest.m_localPosition.z, distance, 0.2f);
            EXPECT_THAT(nearest.m_worldPosition, IsNear(there.Location(), 0.2f));
            EXPECT_FALSE(nearest.m_positionBoundsInfo.AtEndEdge);
            EXPECT_NEAR(spline->FindAdjacentSplineLocation(beside, there.Forwards()).SplineDistance(), distance, 0.05f);
        }
        // A point 99 along lies far beyond the end of the spline, which is about 37.7 long.
        EXPECT_TRUE(spline->FindNearestSurfaceLocationFromLocal({9, 9, 99}).m_positionBoundsInfo.AtEndEdge);
    }
    // The spline is turned about the vertical axis only and stays flat, so from 50 above knot 3
    // the nearest place is that knot.
    const SplineLocation fromAbove = Bake<SegmentedSpline>(editable).FindNearestSplineLocation(
        editable.TransformPoint(editable.KnotAt(3).Position()) + Vector3(0, 50, 0), Direction::up, 9);
    EXPECT_NEAR(fromAbove.SplineDistance(), editable.DistanceTo({3, 0}), 0.05f);
}

TEST_F(SplinesTest, SearchesOnARibbonStopAtItsEdges) {
    for (const SplineType type : {SplineType::CatmullRom, SplineType::Bezier}) {
        Ribbon& holder = MakeRibbon(Straight(3, 10), 2);
        IRibbon& ribbon = *holder.GetRibbon();
        ribbon.SetSplineTypes(type, type);
        // The new curve types take effect with this update.
        ribbon.KnotsUpdated();
        holder.GetObject().SetRotation(FromEuler(0, 50, 0));
        // Asked and found places are in the ribbon's own space, which is 2 wide to each side and
        // 30 long. Height is dropped, x is limited to 2 and z to the range 0 to 30. Passing a side
        // edge does not count as being at an end.
        const struct {
            Vector3 asked, found;
            bool atEnd;
        } cases[] = {{{1, 0, 14}, {1, 0, 14}, false},
                     {{-1.5f, 3, 25}, {-1.5f, 0, 25}, false},
                     {{7, 0, 5}, {2, 0, 5}, false},
                     {{1, 0, 40}, {1, 0, 30}, true},
                     {{-1, 0, -5}, {-1, 0, 0}, true}};
        for (const auto& [asked, found, atEnd] : cases) {
            const SurfaceLocation nearest = ribbon.FindNearestSurfaceLocationFromWorld(ribbon.TransformPoint(asked));
            EXPECT_THAT(nearest.m_worldPosition, IsNear(ribbon.TransformPoint(found), 0.05f));
            // The ribbon is straight and starts at its origin, so the position along the surface
            // equals the position in its own space.
            EXPECT_THAT(nearest.m_localPosition, IsNear(found, 0.15f));
            EXPECT_EQ(nearest.m_positionBoundsInfo.AtEndEdge, atEnd);
            const RibbonLocation adjacent =
                ribbon.FindAdjacentRibbonLocation(ribbon.TransformPoint(asked), holder.GetObject().Forward(), Left);
            EXPECT_THAT(adjacent.GetLocalTransform().Location(), IsNear(found, 0.05f));
        }
    }
}

TEST_F(SplinesTest, TheLineAcrossAKnotCountsOnlyWhereItIsNearer) {
    const IRibbon& ribbon = *MakeRibbon(Straight(1, 10), 2).GetRibbon();
    const auto adjusted = [&](Vector3 point) {
        return RibbonRuntimeComponent::AdjustNearestPositionWithBorders(
            ribbon, point, ribbon.Centre().FindNearestKnotPosition(point, 0));
    };
    // The point is 2 past the end. The line across the last knot is 2 away, nearer than the end of
    // the right edge at about 2.06, so it counts.
    EXPECT_THAT(adjusted({1.5f, 0, 12}), testing::Optional(IsNear(Vector3(1.5f, 0, 10), 1e-4f)));
    // Here the line across the knot is 4 away, while the centre and the right edge are 1 away, so
    // there is no adjustment.
    EXPECT_FALSE(adjusted({1, 0, 6}));
}

TEST_F(SplinesTest, MetadataIsFoundByItsGuidAndBlendedByItsType) {
    const auto keyOf = [](MetadataValueType& type, std::string guid) -> MetadataKeyType& {
        auto& key = Asset::Make<MetadataKeyType>();
        key.SetGUID(std::move(guid));
        // Writes a field by its name and type, which sets up the key without a public setter.
        FieldOf<Ref<MetadataValueType>>(key, "valueType") = type;
        return key;
    };
    MetadataKeyType& whole = keyOf(Asset::Make<MetadataValueTypeInteger>(), "whole");
    MetadataKeyType& fine = keyOf(Asset::Make<MetadataValueTypeFloat>(), "fine");
    MetadataKeyType& text = keyOf(Asset::Make<MetadataValueTypeString>(), "text");
    auto& group = Asset::Make<MetadataFlexiGroup>();
    FieldOf<MetadataFlexiGroupData>(group, "data").m_metadata = {{whole, "12abc"}, {fine, "2.5"}, {fine, "7"}};
    // Text that is not wholly a number gives 0 and not the leading 12.
    EXPECT_EQ(group.TryGetValue<int>(whole), 0);
    // The copied key finds the entry by its GUID. Of two entries for the same key, the first one
    // counts.
    EXPECT_EQ(group.TryGetValue<float>(Asset::Copy(fine)), 2.5f);
    EXPECT_EQ(group.TryGetValue<bool>(text), std::nullopt);

    const auto& named = Asset::Make<MetadataGroupKey>("Banks");
    EXPECT_EQ(MetadataUtilities::ConvertToDataAsset<MetadataGroupKey>("Banks").Get(), &named);

    using enum MetadataInterpolationType;
    const auto blend = [](MetadataKeyType& key, float t, MetadataInterpolationType type) {
        return MetadataUtilities::Interpolate({key, "0"}, {key, "3"}, t, type).AsString();
    };
    // Halfway between 0 and 3 is 1.5, which a whole number cuts to 1.
    EXPECT_EQ(blend(whole, 0.5f, Linear), "1");
    EXPECT_EQ(blend(fine, 0.5f, Linear), "1.5");
    // Constant holds the first value just short of 1 and has the second one at 2. Text cannot be
    // blended linearly, so that throws.
    EXPECT_EQ(blend(text, 0.999f, Constant), "0");
    EXPECT_EQ(blend(text, 2, Constant), "3");
    EXPECT_THROW(blend(text, 0.5f, Linear), std::invalid_argument);
}

TEST_F(SplinesTest, APlaceHasTheMetadataOfTheKnotsAroundIt) {
    auto& spline = *MakeSpline(Straight(2, 10)).GetSpline().As<EditableSpline>();
    auto& banks = Asset::Make<MetadataGroupKey>();
    auto& steep = Asset::Make<MetadataFlexiGroup>();
    banks.SetGUID("banks");
    FieldOf<MetadataGroups>(*spline.Knots()[1], "metadata").m_groups = {{banks, steep}};
    const auto describe = [&](const SurfaceKnotMetadata& place) {
        // Writes x for a knot with the group, o for one without it and a dash for no knot at all.
        const auto has = [&](const auto& knot) { return !knot ? '-' : knot->GetGroup(banks) == steep ? 'x' : 'o'; };
        return fmt::format("{}{} {:.2f}", has(place.KnotA), has(place.KnotB), place.T);
    };
    // The knots lie at 0, 10 and 20, and the middle one has the group. The place 2.5 is a quarter
    // of the way from the first to it, and 17.5 is three quarters of the way from it to the last.
    EXPECT_EQ(describe(spline.GetKnotMetadataFromDistance(2.5f)), "ox 0.25");
    EXPECT_EQ(describe(spline.GetKnotMetadataFromDistance(17.5f)), "xo 0.75");
    // Past the end, the last knot stands alone with a share of 0.
    EXPECT_EQ(describe(spline.GetKnotMetadataFromDistance(25)), "o- 0.00");
    EXPECT_EQ(describe(spline.GetKnotMetadataFromKnotT({1, 1})), "xo 1.00");

    MetadataGroups groups{{{banks, steep}}};
    EXPECT_EQ(groups.GetGroup(banks), steep);
    groups.m_groups.clear();
    // The first lookup is remembered, so clearing the list afterwards does not change the answer.
    EXPECT_EQ(groups.GetGroup(banks), steep);
}

TEST_F(SplinesTest, ASearchIsDrawnForOneFrame) {
    Device::developmentBuild.Set(true);
    Object& eye = Make<Camera>().GetObject();
    eye.SetTag("GameCamera");
    eye.SetPosition({0, 2, -5});
    const IRibbon& ribbon = *MakeRibbon(Straight(2, 5), 2).GetRibbon();
    FieldOf<bool>(RibbonEditorDefinition::Default(), "displayAdjacentBlockKnotPositionCalculation") = true;
    const auto isDrawn = [&](const std::function<void()>& draw) {
        Window::RequestPicture();
        // The search is run by a routine inside the coming frame, so its lines belong to the frame
        // whose draw calls are counted.
        eye.Get<Camera>().StartRoutine(CallAfter(NextFrame(), draw));
        RunFrames(1);
        return Shared<Painter>().DrawCalls() > 0;
    };
    EXPECT_TRUE(isDrawn([&] { ribbon.FindAdjacentRibbonLocation({1, 1, 3}, Direction::forward, Left); }));
    // Drawing nothing now gives no draw calls, so the lines of the search before are gone.
    EXPECT_FALSE(isDrawn([] {}));
}

TEST_F(SplinesTest, OnlyWhatIsBeforeTheCameraIsRendered) {
    Object& eye = Make<Camera>().GetObject();
    eye.SetTag("GameCamera");
    const Bounds box{{0, 0, 20}, Vector3(1)};
    EXPECT_TRUE(SplineEditorDefinition::ShouldRender(box, /*isSelected=*/false));
    // Turned by 180 degrees, the camera has the box at z = 20 behind it.
    eye.SetRotation(FromEuler(0, 180, 0));
    EXPECT_FALSE(SplineEditorDefinition::ShouldRender(box, /*isSelected=*/false));
}

TEST_F(SplinesTest, TheNearestBandThatReachesCounts) {
    auto& definition = Asset::Make<SplineEditorDefinition>();
    // The bands are not sorted by distance, so the order of the list must not decide.
    FieldOf<std::vector<SplineRenderQualitySetting>>(definition, "renderQualitySettings") = {
        {.m_splineDrawDistance = 1000},
        {.m_isSelected = true, .m_splineDrawDistance = 80},
        {.m_splineDrawDistance = 100}};
    // The argument is a squared distance: 5000 is about 71 units away. The band of 80 would reach
    // too, but it is for selected splines, so 100 is the nearest that fits.
    EXPECT_EQ(definition.GetRenderQualitySetting(false, 5000)->m_splineDrawDistance, 100);
    EXPECT_EQ(definition.GetRenderQualitySetting(false, 20'000)->m_splineDrawDistance, 1000);
    // This is about 1414 units away, beyond the widest band of 1000, so there is no setting and
    // callers must expect null.
    EXPECT_EQ(definition.GetRenderQualitySetting(false, 2'000'000), nullptr);
}

}
