#pragma once
#include "engine/base/Loader.h"
#include "engine/scene/Object.h"

// Parses YAML's flow style, as in "{ size: [1, 2], name: Gate }", for tests without the content builder. Quotes are not
// supported.
engine::Authored FromFlowText(std::string_view text);

// Adds a component with these fields to the object. Throws if a field is wrong.
engine::Component& AddAuthored(engine::Object& object, const engine::Type& type, std::string_view fields);
template <class T> T& AddAuthored(engine::Object& object, std::string_view fields) {
    return static_cast<T&>(AddAuthored(object, T::s_type, fields));
}
