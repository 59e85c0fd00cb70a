/*
 * Declares plain structs without methods, so they take effect only through code that looks for
 * their types. Derived structs inherit the fields of the more general ones, and some add their
 * own. The texts are string_views, which own nothing, so a text must outlive its attribute, as a
 * string literal does.
 */
#pragma once
#include "core/Engine.h"

// Attributes for graphical editors of state machines. They tell an editor how to show states, transitions and their
// arguments. The game ignores them.
namespace Quovell {

struct FiniteStateMachineJsonCtorArgsAttribute {};
struct GraphAutoNodeIgnoreAttribute {};
struct GraphNodeColourAttribute {
    Colour colour;
};
struct GraphNodeMenuFormatAttribute {
    // `{0}` is the place of the first format argument: `Wait` gives `Core/Wait`.
    std::string_view format = "Core/{0}";
};
struct GraphNodeDefaultNameAttribute {
    std::string_view defaultName;
};
struct GraphTooltipAttribute {
    std::string_view tooltip;
};

// Base class of most attributes that tell a graphical editor how to show a field
struct GraphAttributeBase {};
struct GraphDisplayNameAttribute {
    std::string_view displayName;
};
struct GraphHorizontalBreakAttribute : GraphAttributeBase {
    bool afterProperty = true;
};
struct GraphSpaceAttribute : GraphAttributeBase {
    float height = 1;
    // False by default, unlike the same field of GraphHorizontalBreakAttribute.
    bool afterProperty = false;
};
struct GraphShowIfAttribute : GraphAttributeBase {
    std::string_view propertyToCheck;
};
// The base comes first in an initialiser, as in {{{}, "Mode"}, value}.
struct GraphShowIfEqualAttribute : GraphShowIfAttribute {
    Value visibleValue;
};

struct GraphDefaultAttribute : GraphAttributeBase {};
struct GraphEnumPopupAttribute : GraphAttributeBase {
    const Enumeration* enumType = nullptr;
};
struct GraphSliderAttribute : GraphAttributeBase {
    // With the defaults, the range holds only 0.
    float minimum = 0, maximum = 0;
};
struct GraphMinAttribute : GraphAttributeBase {
    float minimum = 0;
};
struct GraphMaxAttribute : GraphAttributeBase {
    float maximum = 0;
};

struct FiniteStateMachineOpenAttribute : GraphAttributeBase {};
struct FiniteStateMachinePopupAttribute : GraphAttributeBase {
    std::string_view manualEntryFieldName = "ManualEntry";
};
struct FiniteStateMachineChildPopupAttribute : GraphAttributeBase {
    std::string_view fieldName;
    bool addDefaultEntry = false;
};
// This struct and the next add no fields; only their types tell states from transitions.
struct FiniteStateMachineChildStatePopupAttribute : FiniteStateMachineChildPopupAttribute {};
struct FiniteStateMachineChildTransitionPopupAttribute : FiniteStateMachineChildPopupAttribute {};
struct GraphNodeFocusAttribute : GraphAttributeBase {
    std::string_view targetNodeType;
    bool includeChildren = false;
};
struct GraphNodePopupAttribute : GraphNodeFocusAttribute {
    bool includeInvisible = false;
};
struct GraphVessaObjectAttribute : GraphAttributeBase {
    const Type* vessaObjectType = nullptr;
};
struct GraphVessaObjectPopupAttribute : GraphVessaObjectAttribute {
    // True by default, while the field of the same name in GraphNodeFocusAttribute defaults to
    // false.
    bool includeChildren = true;
};
struct GraphVessaSceneAttribute : GraphAttributeBase {};

}
