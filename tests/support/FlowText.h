#pragma once
#include "engine/base/Loader.h"
#include "engine/scene/Object.h"

// Authored data from YAML's flow style, "{ size: [1, 2], name: Gate }", for tests that run without the content builder.
// It knows no quotes.
engine::Authored FromFlowText(std::string_view text);

// A new component with these fields. A mistake in them throws.
engine::Component& AddAuthored(engine::Object& object, const engine::Type& type, std::string_view fields);
template <class T> T& AddAuthored(engine::Object& object, std::string_view fields) {
    return static_cast<T&>(AddAuthored(object, T::s_type, fields));
}
