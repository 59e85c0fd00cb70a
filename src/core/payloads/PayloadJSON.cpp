#include "core/payloads/PayloadJSON.h"
#include "core/json/JSONDictionary.h"
#include "core/logging/QVOutput.h"

namespace Quovell {
namespace {

template <class T> bool TryGet(const JSONHashtable& object, std::string_view key, T& field) {
    std::optional<T> value = object.TryGet<T>(key);
    if (value) field = std::move(*value);
    return value.has_value();
}

std::string_view ClassNameOf(const IJsonObject* node) {
    if (dynamic_cast<const JSONLong*>(node)) return "JSONLong";
    if (dynamic_cast<const JSONDouble*>(node)) return "JSONDouble";
    if (dynamic_cast<const JSONBool*>(node)) return "JSONBool";
    if (dynamic_cast<const JSONArray*>(node)) return "JSONArray";
    if (dynamic_cast<const JSONDictionary*>(node)) return "JSONDictionary";
    return node ? "JSONHashtable" : "";
}

}

bool PayloadJSON::TryGetBool(const JSONHashtable& object, std::string_view key, bool& field) {
    return TryGet(object, key, field);
}

bool PayloadJSON::TryGetDouble(const JSONHashtable& object, std::string_view key, double& field) {
    return TryGet(object, key, field);
}

bool PayloadJSON::TryGetString(const JSONHashtable& object, std::string_view key, std::string& field) {
    return TryGet(object, key, field);
}

bool PayloadJSON::TryGetStringArray(const JSONHashtable& object, std::string_view key, std::vector<std::string>& list) {
    list.clear();
    const JSONArray* const array = object.GetArray(key);
    if (!array) return false;
    for (const JSONTree<>& element : *array) {
        if (std::optional<std::string> text = JSONHelper::TryConvertToType<std::string>(element.get()))
            list.push_back(std::move(*text));
        else
            QVOutput::LogError("Failed to convert {} to a string entry from a received JSONArray.",
                               ClassNameOf(element.get()));
    }
    return true;
}

}
