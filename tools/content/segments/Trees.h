#pragma once
#include "content/Recipe.h"
#include "engine/maths/Maths.h"

// For recipes that write templates.
namespace content {

// An entry of a list of components.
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

// Adds the keys that the map lacks.
inline void FillIn(Authored& map, const Authored& defaults) {
    for (const Authored& item : defaults.items)
        if (!map.Find(item.name)) map.items.push_back(item);
}

}
