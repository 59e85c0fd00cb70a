#pragma once
#include "core/splines/metadata/Metadata.h"
#include "engine/text/Numbers.h"

namespace Quovell {

// Defines how the values of a metadata key are read and interpolated.
class MetadataValueType : public ScriptableObjectWithGuid {
public:
    // Returns the value of `a` if t is below 1, otherwise the value of `b`. Throws if `type` is Linear. Subclasses for
    // numbers can also interpolate linearly.
    virtual Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type) const;
    virtual std::string GetDefaultAsString() const { return {}; }
    const std::string& Label() const { return m_label; }

protected:
    explicit MetadataValueType(std::string_view label = "Value") : m_label(label) {}

private:
    std::string m_label, m_helpText;

    DESCRIBE(MetadataValueType, ScriptableObjectWithGuid, m_label, m_helpText)
};

// Base class of MetadataValueTypeBool, MetadataValueTypeFloat and MetadataValueTypeInteger.
template <class T, T (Metadata::*read)() const> class MetadataValueTypeParsed : public MetadataValueType {
public:
    Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type) const override {
        return {a.m_key, engine::ToText(MetadataUtilities::InterpolateValue((a.*read)(), (b.*read)(), t, type))};
    }
    std::string GetDefaultAsString() const override { return engine::ToText(m_default); }

protected:
    using MetadataValueType::MetadataValueType;

    // The minimum and maximum are hints for authors of content files. The game doesn't enforce them.
    T m_default{}, m_minimum{}, m_maximum{};
    bool m_hasMinimum = false, m_hasMaximum = false, m_noDefaultHelpText = false;
};

class MetadataValueTypeBool : public MetadataValueTypeParsed<bool, &Metadata::AsBool> {
public:
    MetadataValueTypeBool() : MetadataValueTypeParsed("Bool") {}
    DESCRIBE(MetadataValueTypeBool, MetadataValueType, m_default)
};

class MetadataValueTypeFloat : public MetadataValueTypeParsed<float, &Metadata::AsFloat> {
public:
    MetadataValueTypeFloat() : MetadataValueTypeParsed("Float") {}
    DESCRIBE(MetadataValueTypeFloat, MetadataValueType, m_hasMinimum, m_minimum, m_hasMaximum, m_maximum,
             m_noDefaultHelpText, m_default)
};

class MetadataValueTypeInteger : public MetadataValueTypeParsed<int, &Metadata::AsInt> {
public:
    MetadataValueTypeInteger() : MetadataValueTypeParsed("Integer") {}
    DESCRIBE(MetadataValueTypeInteger, MetadataValueType, m_hasMinimum, m_minimum, m_hasMaximum, m_maximum,
             m_noDefaultHelpText, m_default)
};

// For metadata keys that have no value.
class MetadataValueTypeNull : public MetadataValueType {
public:
    MetadataValueTypeNull() : MetadataValueType("Null") {}
    Metadata Interpolate(const Metadata& a, const Metadata&, float, MetadataInterpolationType) const override {
        return a;
    }
    DESCRIBE(MetadataValueTypeNull, MetadataValueType)
};

class MetadataValueTypeString : public MetadataValueType {
public:
    MetadataValueTypeString() : MetadataValueType("Text") {}
    std::string GetDefaultAsString() const override { return m_default; }

private:
    std::string m_regEx, m_default;

    DESCRIBE(MetadataValueTypeString, MetadataValueType, m_regEx, m_default)
};

class MetadataValueTypeStringList : public MetadataValueType {
public:
    MetadataValueTypeStringList() : MetadataValueType("Text") {}
    std::string GetDefaultAsString() const override { return m_default; }

private:
    std::vector<std::string> m_strings;
    std::string m_default;

    DESCRIBE(MetadataValueTypeStringList, MetadataValueType, m_strings, m_default)
};

template <class T> class MetadataValueTypeTEnum : public MetadataValueType {
public:
    MetadataValueTypeTEnum() : MetadataValueType("Enum") {}
    std::string GetDefaultAsString() const override { return engine::ToText(m_default); }

protected:
    T m_default{};
};

// For metadata entries whose value is an object or an asset. Objects can't be interpolated, so Interpolate returns an
// entry without an object.
template <class T> class MetadataValueTypeTObject : public MetadataValueType {
public:
    MetadataValueTypeTObject() : MetadataValueType(FullName<T>()) {}
    Metadata Interpolate(const Metadata& a, const Metadata&, float, MetadataInterpolationType) const override {
        return {a.m_key, a.m_value};
    }
};

class MetadataValueTypeObject : public MetadataValueTypeTObject<Object> {
    DESCRIBE(MetadataValueTypeObject, MetadataValueType)
};

class MetadataValueTypeDataAsset : public MetadataValueTypeTObject<Asset> {
    DESCRIBE(MetadataValueTypeDataAsset, MetadataValueType)
};

ENUMERATION(TestEnum, ValueA, ValueB, ValueC)
class MetadataValueTypeTestEnum : public MetadataValueTypeTEnum<TestEnum> {
    DESCRIBE(MetadataValueTypeTestEnum, MetadataValueType, m_default)
};

}
