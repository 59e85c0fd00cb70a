#pragma once
#include "core/Engine.h"

// Writes and reads records (structs with DESCRIBE) as JSON, for saved games and catalogues. Fields that are dates, maps
// or references are left out. For JSON that is sent to servers, use JSONSerializer.
namespace JSONRecord {

// Sparse is indented, and leaves out absent optionals.
enum class Layout { OneLine, Indented, Sparse };

// `record` must point to an object of exactly the class `type`.
std::string Write(const Type& type, void* record, Layout layout = Layout::OneLine);
void WriteInto(std::string& json, const Type& type, void* record, Layout layout = Layout::OneLine);
// A field keeps its value if its key is missing or has a value of the wrong type.
Result<> ReadInto(const Type& type, void* record, std::string_view json);

// First calls the record's function OnBeforeWriting(), if there is one. That function may change the record, although
// `record` is const.
template <Described T> std::string Write(const T& record, Layout layout = Layout::OneLine) {
    return Write(TypeOf<T>(), const_cast<typename T::DescribedClass*>(static_cast<const T::DescribedClass*>(&record)),
                 layout);
}
// Replaces the content of `json`, but reuses its memory. For records that are written often.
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
// Returns a new record with everything that Write would save.
template <Described T> T DeepCopy(const T& record) { return Read<T>(Write(record)).value(); }

}
