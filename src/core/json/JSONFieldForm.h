#pragma once
#include "core/json/JSONPopulator.h"

namespace Quovell {

// Tells JSONSerializer how to write and read fields of a special type, such as a map. Call JSONFieldForm::Declare<T>()
// before using a record with a field of type T.
struct JSONFieldForm {
    template <class T> static void Declare() { Declare(ShapeOf<T>(), Of<T>()); }
    static const JSONFieldForm* Find(const Shape& shape);
    // Throws if no JSONFieldForm exists for the type that `shape` describes.
    static const JSONFieldForm& Require(const Shape& shape);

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
