#pragma once
#include "core/json/JSONPopulator.h"

namespace Quovell {

// How JSONSerializer treats a record's field whose shape tells nothing of its type. Dates and trees are known from the
// start; a map or shared_ptr must be declared before its record is used.
struct JSONFieldForm {
    template <class T> static void Declare() { Declare(ShapeOf<T>(), Of<T>()); }
    static const JSONFieldForm* Find(const Shape& shape);
    static const JSONFieldForm& Require(const Shape& shape); // throws if it was not declared

    template <class T> static JSONFieldForm Of() {
        return {
            [](JSONWriter& writer, const void* field) { writer.SerializeValue(*static_cast<const T*>(field)); },
            [](void* field, const IJsonObject* node) { *static_cast<T*>(field) = JSONPopulator::Populated<T>(node); },
            []([[maybe_unused]] const void* field) {
                if constexpr (JSONNullable<T>) return !*static_cast<const T*>(field);
                else return false;
            },
        };
    }

    void (*write)(JSONWriter& writer, const void* field);
    void (*replace)(void* field, const IJsonObject* node);
    bool (*isNone)(const void* field);

private:
    static void Declare(const Shape& shape, JSONFieldForm form);
};

}
