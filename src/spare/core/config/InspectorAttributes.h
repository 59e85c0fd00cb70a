#pragma once
#include "spare/core/collections/EnumDataContainer.h"

// Attributes that tell an editor how to show a field. The game itself reads none of them.
namespace Quovell {

struct ButtonAttribute {
    bool ReplaceField = false;
    std::string ButtonText;
};
struct BitMaskAttribute {
    const Enumeration* PropType = nullptr;
};
struct BitMaskNonFlagsAttribute {
    const Enumeration* PropType = nullptr;
};
struct HashEnumAttribute {};
struct PrefixAttribute {
    std::string Prefix;
};
struct PostfixAttribute {
    std::string Postfix;
};
struct InspectorReadOnlyAttribute {};
struct ReadOnlyAttribute {};
struct ForceLowerCaseAttribute {};
struct EnumFlagAttribute {
    std::string enumName; // the label of the field
};

// Shows a field only while another field has this value, or has a different value.
struct DrawIfAttribute {
    bool EqualsValue(const Value& other) const { return equalsValue == other; }

    std::string targetProperty;
    Value equalsValue;
    bool notEqual = false;
};

// Names the elements of an array.
struct LabeledArrayAttribute {
    explicit LabeledArrayAttribute(std::vector<std::string> labels) : names(std::move(labels)) {}
    explicit LabeledArrayAttribute(const Shape& enumeration) : names(EnumDataContainer::Get(enumeration).names) {}

    std::vector<std::string> names;
};

// Restricts a field that holds the name of a class: the class must derive from m_baseType and must not be abstract.
struct ImplementsTypeAttribute {
    bool IsConstraintSatisfied(const Type* type) const { return type && type->make && type->IsA(m_baseType); }

    const Type& m_baseType;
};

struct InspectorConditionalField {
    std::string FieldName;
    Value ComparisonValue;
};

// Shows or enables a field depending on the values of other fields.
struct InspectorConditionalAttribute {
    explicit InspectorConditionalAttribute(std::vector<InspectorConditionalField> fields)
        : ConditionalFields(std::move(fields)) {}
    explicit InspectorConditionalAttribute(std::string fieldName, Value comparisonValue = {})
        : ConditionalFields{{std::move(fieldName), std::move(comparisonValue)}} {}
    virtual ~InspectorConditionalAttribute() = default;

    virtual bool ShouldShow(bool /*conditionsMet*/) const { return true; }
    virtual bool ShouldEnable(bool /*conditionsMet*/) const { return true; }

    std::vector<InspectorConditionalField> ConditionalFields;
};
struct ShowIfAttribute : InspectorConditionalAttribute {
    using InspectorConditionalAttribute::InspectorConditionalAttribute;
    bool ShouldShow(bool conditionsMet) const override { return conditionsMet; }
};
struct HideIfAttribute : InspectorConditionalAttribute {
    using InspectorConditionalAttribute::InspectorConditionalAttribute;
    bool ShouldShow(bool conditionsMet) const override { return !conditionsMet; }
};
struct EnableIfAttribute : InspectorConditionalAttribute {
    using InspectorConditionalAttribute::InspectorConditionalAttribute;
    bool ShouldEnable(bool conditionsMet) const override { return conditionsMet; }
};
struct DisableIfAttribute : InspectorConditionalAttribute {
    using InspectorConditionalAttribute::InspectorConditionalAttribute;
    bool ShouldEnable(bool conditionsMet) const override { return !conditionsMet; }
};

}
