#include "core/json/JSONWriter.h"
#include "core/json/JSONFieldForm.h"
#include "core/json/KeyedFloats.h"
#include "engine/text/Numbers.h"

namespace Quovell {
namespace {

std::string ToNumberText(std::floating_point auto value) { return std::isfinite(value) ? ToText(value) : "null"; }

}

void JSONWriter::SerializeRecord(const Type& type, void* record) {
    m_json += '{';
    JSONText::Separator separator;
    type.ForEachField(record, [&](const Member& member, void* field) {
        if (IsSkipped(member.shape(), field)) return;
        SerializeKey(member.name, separator);
        SerializeField(member.shape(), field);
    });
    type.ForEachMember(record, [&](BoundMember bound) {
        if (bound.member->IsField() || !bound.member->IsReadable()) return;
        bound.Call({}, [&](const void* answer, const Shape& shape) {
            if (IsSkipped(shape, answer)) return;
            SerializeKey(bound.member->name, separator);
            SerializeField(shape, const_cast<void*>(answer));
        });
    });
    m_json += '}';
}

void JSONWriter::SerializeField(const Shape& shape, void* field) {
    using enum Shape::Kind;
    switch (shape.kind) {
    case Bool: return JSONText::AppendBool(m_json, *static_cast<bool*>(field));
    case Integer: return JSONText::AppendInteger(m_json, shape.ReadInteger(field));
    case Float: m_json += ToNumberText(*static_cast<float*>(field)); return;
    case Double: m_json += ToNumberText(*static_cast<double*>(field)); return;
    case Text: return SerializeValue(*static_cast<std::string*>(field));
    case Enumeration: return SerializeEnumeration(shape, shape.ReadInteger(field));
    case Floats:
    case Rotation: return SerializeFloats(shape, field);
    case Record: return SerializeRecord(shape.record(), field);
    case List:
        return SerializeArray(std::views::iota(0uz, shape.count(field)),
                              [&](std::size_t index) { SerializeField(shape.element(), shape.at(field, index)); });
    case Optional:
        return shape.count(field) ? SerializeField(shape.element(), shape.at(field, 0)) : SerializeValue(nullptr);
    case Reference: m_json += "{}"; return;
    case Opaque: return JSONFieldForm::Require(shape).write(*this, field);
    }
}

void JSONWriter::SerializeFloats(const Shape& shape, void* field) {
    m_json += '{';
    JSONText::Separator separator;
    ForEachKeyedFloat(shape, field, [&](std::string_view key, float value) {
        SerializeKey(key, separator);
        SerializeValue(value);
    });
    m_json += '}';
}

void JSONWriter::SerializeEnumeration(const Shape& shape, std::int64_t value) {
    SerializeValue(shape.enumeration ? shape.enumeration().ToText(int(value)) : ToText(value));
}

void JSONWriter::SerializeKey(std::string_view key, JSONText::Separator& separator) {
    separator.AppendTo(m_json);
    JSONText::AppendString(m_json, key);
    m_json += ':';
}

bool JSONWriter::IsSkipped(const Shape& shape, const void* field) const {
    if (m_options != EncodeOptions::SkipNull) return false;
    if (shape.kind == Shape::Kind::Optional) return shape.count(field) == 0;
    const JSONFieldForm* const form = JSONFieldForm::Find(shape);
    return form && form->isNone(field);
}

}
