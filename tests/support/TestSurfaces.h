/*
 * Gives tests direct access to described fields, and builds ribbons and splines from a list of
 * knot places. Straight() makes such a list, MakeRibbon() or MakeSpline() turns it into a holder
 * whose inner editable object gets one knot per place, and Bake() adds a variant that is
 * initialised from a finished source.
 */
#pragma once
#include "core/splines/ribbon/Ribbon.h"
#include "core/splines/spline/Spline.h"

// Returns a field that content files can set, by its name.
template <class T> T& FieldOf(Tracked& subject, std::string_view name) {
    const BoundMember found = FindMember(subject, name);
    // The cast below is unchecked, so the shape must be that of T: asking for an int field as a
    // float throws, as an unknown name does.
    if (!found || &found.member->shape() != &ShapeOf<T>()) throw std::invalid_argument(std::string(name));
    return *static_cast<T*>(found.Field());
}

// Builds ribbons and splines as an editing tool would.
namespace TestSurfaces {

using Knots = std::vector<LightweightTransform>;

// Makes one knot more than there are blocks: Straight(2, 5) puts them at 0, 5 and 10 along
// forward.
inline Knots Straight(int blocks, float blockLength) {
    Knots knots;
    for (int i = 0; i <= blocks; ++i) knots.emplace_back(Direction::forward * (i * blockLength), noRotation);
    return knots;
}

inline Object& MakeKnot(const Component& variant, const LightweightTransform& place) {
    Object& knot = Object::Make("Knot", variant.GetObject());
    knot.SetLocalPosition(place.Location());
    knot.SetLocalRotation(place.Orientation());
    return knot;
}

inline Quovell::Ribbon& MakeRibbon(const Knots& knots, float halfWidth, int lutCount = 10) {
    auto& holder = Object::Make("Ribbon").Add<Quovell::Ribbon>();
    auto& ribbon = static_cast<Quovell::EditableRibbon&>(holder.InitialiseRibbon(lutCount));
    ribbon.SetWidths(halfWidth, halfWidth);
    for (const LightweightTransform& knot : knots)
        ribbon.Knots().push_back(MakeKnot(ribbon, knot).Add<Quovell::RibbonKnot>());
    // Both calls come after the loop, so they see the complete list of knots.
    ribbon.Initialise();
    ribbon.KnotsUpdated();
    return holder;
}

inline Quovell::Spline& MakeSpline(const Knots& knots) {
    auto& holder = Object::Make("Spline").Add<Quovell::Spline>();
    auto& spline = static_cast<Quovell::EditableSpline&>(holder.InitialiseSpline());
    for (const LightweightTransform& knot : knots)
        spline.Knots().push_back(MakeKnot(spline, knot).Add<Quovell::SplineKnot>());
    spline.Initialise();
    spline.KnotsUpdated();
    return holder;
}

template <class Variant, class Source> Variant& Bake(const Source& source) {
    Variant& baked = source.GetObject().template Add<Variant>();
    baked.Initialise(source);
    return baked;
}

}
