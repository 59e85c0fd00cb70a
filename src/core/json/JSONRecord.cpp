#include "core/json/JSONRecord.h"
#include "core/json/JSONReader.h"
#include "core/json/JSONText.h"
#include "core/json/KeyedFloats.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace JSONRecord {
namespace {

using namespace Quovell;
using Kind = Shape::Kind;

bool IsSaved(const Shape& shape) {
    if (shape.element) return IsSaved(shape.element());
    return shape.kind != Kind::Reference && shape.kind != Kind::Opaque;
}

class Writer {
public:
    Writer(std::string& json, Layout layout)
        : m_indents(layout != Layout::OneLine), m_isSparse(layout == Layout::Sparse), m_json(json) {}

    void WriteRecord(const Type& type, void* record);

private:
    void WriteField(const Shape& shape, void* field);
    void WriteList(const Shape& shape, void* list);
    void WriteFloats(const Shape& shape, void* field);
    void WriteNumber(std::floating_point auto value);

    void Open(char bracket);
    void BeginItem();
    void BeginMember(std::string_view key);
    void Close(char bracket);
    void BreakLine();

    const bool m_indents, m_isSparse;
    std::string& m_json;
    int m_depth = 0;
    bool m_hasItems = false; // true if the innermost open object or array has items
};

void Writer::WriteRecord(const Type& type, void* record) {
    if (type.beforeWriting) type.beforeWriting(record);
    Open('{');
    type.ForEachField(record, [this](const Member& member, void* field) {
        const Shape& shape = member.shape();
        if (!IsSaved(shape) || (m_isSparse && shape.kind == Kind::Optional && !shape.count(field))) return;
        BeginMember(member.name);
        WriteField(shape, field);
    });
    Close('}');
}

void Writer::WriteField(const Shape& shape, void* field) {
    switch (shape.kind) {
    case Kind::Bool: return JSONText::AppendBool(m_json, *static_cast<bool*>(field));
    case Kind::Integer:
    case Kind::Enumeration: return JSONText::AppendInteger(m_json, shape.ReadInteger(field));
    case Kind::Float: return WriteNumber(*static_cast<float*>(field));
    case Kind::Double: return WriteNumber(*static_cast<double*>(field));
    case Kind::Text: return JSONText::AppendString(m_json, *static_cast<std::string*>(field));
    case Kind::Floats:
    case Kind::Rotation: return WriteFloats(shape, field);
    case Kind::Record: return WriteRecord(shape.record(), field);
    case Kind::List: return WriteList(shape, field);
    case Kind::Optional:
        return shape.count(field) ? WriteField(shape.element(), shape.at(field, 0)) : EncodeNode(nullptr, m_json);
    case Kind::Reference:
    case Kind::Opaque: std::unreachable();
    }
}

void Writer::WriteList(const Shape& shape, void* list) {
    Open('[');
    for (std::size_t i = 0, count = shape.count(list); i < count; ++i) {
        BeginItem();
        WriteField(shape.element(), shape.at(list, i));
    }
    Close(']');
}

void Writer::WriteFloats(const Shape& shape, void* field) {
    Open('{');
    ForEachKeyedFloat(shape, field, [this](std::string_view key, float value) {
        BeginMember(key);
        WriteNumber(value);
    });
    Close('}');
}

void Writer::WriteNumber(std::floating_point auto value) {
    if (!std::isfinite(value)) return EncodeNode(nullptr, m_json);
    m_json += ToText(value);
}

void Writer::Open(char bracket) {
    m_json += bracket;
    ++m_depth;
    m_hasItems = false;
}

void Writer::BeginItem() {
    if (std::exchange(m_hasItems, true)) m_json += ',';
    BreakLine();
}

void Writer::BeginMember(std::string_view key) {
    BeginItem();
    JSONText::AppendString(m_json, key);
    m_json += m_indents ? ": " : ":";
}

void Writer::Close(char bracket) {
    --m_depth;
    if (std::exchange(m_hasItems, true)) BreakLine();
    m_json += bracket;
}

void Writer::BreakLine() {
    if (m_indents) m_json.append(1, '\n').append(4 * m_depth, ' ');
}

// All Read functions return false, and change nothing, if the node has the wrong type.
bool ReadField(const Shape& shape, void* field, const IJsonObject* node);

bool ReadRecord(const Type& type, void* record, const JSONHashtable* object) {
    if (!object) return false;
    type.ForEachField(record, [object](const Member& member, void* field) {
        const IJsonObject* const node = object->Get(member.name);
        if ((node || object->ContainsKey(member.name)) && IsSaved(member.shape()))
            ReadField(member.shape(), field, node);
    });
    if (type.afterReading) type.afterReading(record);
    return true;
}

bool ReadList(const Shape& shape, void* list, const JSONArray* array) {
    if (!array) return false;
    shape.reset(list, array->Count());
    // Ignore elements that don't fit into an array of fixed size.
    const int count = std::min(array->Count(), int(shape.count(list)));
    for (int i = 0; i < count; ++i) ReadField(shape.element(), shape.at(list, i), (*array)[i]);
    return true;
}

bool ReadOptional(const Shape& shape, void* optional, const IJsonObject* node) {
    const bool wasAbsent = shape.count(optional) == 0;
    if (!node || wasAbsent) shape.reset(optional, node ? 1 : 0);
    if (!node || ReadField(shape.element(), shape.at(optional, 0), node)) return true;
    if (wasAbsent) shape.reset(optional, 0);
    return false;
}

bool ReadFloats(const Shape& shape, void* field, const JSONHashtable* object) {
    if (!object) return false;
    ForEachKeyedFloat(shape, field,
                      [object](std::string_view key, float& value) { value = object->GetFloat(key, value); });
    return true;
}

bool ReadInteger(const Shape& shape, void* field, const JSONLong* number) {
    if (!number || !shape.Fits(number->GetValue())) return false;
    shape.WriteInteger(field, number->GetValue());
    return true;
}

template <class T> bool ReadScalar(void* field, const IJsonObject* node) {
    std::optional<T> value = JSONHelper::TryConvertToType<T>(node);
    if (value) *static_cast<T*>(field) = std::move(*value);
    return value.has_value();
}

bool ReadField(const Shape& shape, void* field, const IJsonObject* node) {
    switch (shape.kind) {
    case Kind::Bool: return ReadScalar<bool>(field, dynamic_cast<const JSONBool*>(node));
    case Kind::Integer:
    case Kind::Enumeration: return ReadInteger(shape, field, dynamic_cast<const JSONLong*>(node));
    case Kind::Float: return ReadScalar<float>(field, node);
    case Kind::Double: return ReadScalar<double>(field, node);
    case Kind::Text: return ReadScalar<std::string>(field, node);
    case Kind::Floats:
    case Kind::Rotation: return ReadFloats(shape, field, dynamic_cast<const JSONHashtable*>(node));
    case Kind::Record: return ReadRecord(shape.record(), field, dynamic_cast<const JSONHashtable*>(node));
    case Kind::List: return ReadList(shape, field, dynamic_cast<const JSONArray*>(node));
    case Kind::Optional: return ReadOptional(shape, field, node);
    case Kind::Reference:
    case Kind::Opaque: break;
    }
    return false;
}

}

std::string Write(const Type& type, void* record, Layout layout) {
    std::string json;
    json.reserve(512); // enough for most records
    WriteInto(json, type, record, layout);
    return json;
}

void WriteInto(std::string& json, const Type& type, void* record, Layout layout) {
    json.clear();
    Writer(json, layout).WriteRecord(type, record);
}

Result<> ReadInto(const Type& type, void* record, std::string_view json) {
    Result<JSONTree<>> tree = JSONReader::Read(WithoutByteOrderMark(json));
    if (!tree) return Failure(std::move(tree.error()));
    if (!ReadRecord(type, record, dynamic_cast<const JSONHashtable*>(tree->get())))
        return Failure(fmt::format("The JSON of a {} must be an object.", type.name));
    return {};
}

}
