#pragma once
#include "content/Recipe.h"
#include "engine/maths/Maths.h"

// Helpers for recipes that make templates.
namespace content {

// Makes one entry for the list `components`.
inline Authored ComponentOf(std::string className, std::vector<Authored> fields = {}) {
    return Authored::Map({Authored::Map(std::move(fields), std::move(className))});
}

inline Authored Components(std::vector<Authored> components) {
    return Authored::List(std::move(components), "components");
}

inline Authored Numbers(std::string name, Vector3 vector) {
    const auto number = [](float value) { return Field("", std::abs(value) < 1e-5f ? 0 : value); };
    return Authored::List({number(vector.x), number(vector.y), number(vector.z)}, std::move(name));
}

// Adds those defaults whose keys the map doesn't have.
inline void FillIn(Authored& map, const Authored& defaults) {
    for (const Authored& item : defaults.items)
        if (!map.Find(item.name)) map.items.push_back(item);
}

}
