#pragma once
#include "core/Engine.h"

// Described records as JSON, as saves and catalogues keep them: {"m_data":[514,519]}. Keys are the fields' exact names,
// enumerations are numbers, an absent optional is null; dates, maps and references are left out. A record may have
// OnBeforeWriting() and OnAfterReading(). What a server gets is written by JSONSerializer instead.
namespace JSONRecord {

enum class Layout { OneLine, Indented, Sparse }; // the last is indented, and leaves absent optionals out

// `record` is of exactly that class.
std::string Write(const Type& type, void* record, Layout layout = Layout::OneLine);
void WriteInto(std::string& json, const Type& type, void* record, Layout layout = Layout::OneLine);
// Unknown keys are ignored. A field whose key is missing, or whose value is of the wrong kind, stays as it is.
// A text that is no JSON object changes nothing.
Result<> ReadInto(const Type& type, void* record, std::string_view json);

// Only OnBeforeWriting() may change the record.
template <Described T> std::string Write(const T& record, Layout layout = Layout::OneLine) {
    return Write(TypeOf<T>(), const_cast<typename T::DescribedClass*>(static_cast<const T::DescribedClass*>(&record)),
                 layout);
}
// In place of what the text holds. It keeps its memory, for records that are written again and again.
template <Described T> void WriteInto(std::string& json, const T& record) {
    WriteInto(json, TypeOf<T>(),
              const_cast<typename T::DescribedClass*>(static_cast<const T::DescribedClass*>(&record)));
}
template <Described T> Result<> ReadInto(T& record, std::string_view json) {
    return ReadInto(TypeOf<T>(), static_cast<T::DescribedClass*>(&record), json);
}
template <Described T> Result<T> Read(std::string_view json) {
    T record{};
    if (Result<> read = ReadInto(record, json); !read) return Failure(std::move(read.error()));
    return record;
}
// A new record with all that would be saved of this one.
template <Described T> T DeepCopy(const T& record) { return Read<T>(Write(record)).value(); }

}
