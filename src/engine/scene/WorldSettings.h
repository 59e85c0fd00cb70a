#pragma once
#include "engine/base/Loader.h"
#include "engine/base/Shared.h"

namespace engine {

// One bit for each of the 32 layers. Authored as a list of layer names, or `all`.
struct LayerMask {
    static LayerMask All() { return {~0u}; }
    static LayerMask Of(int layer) { return {layer >= 0 && layer < 32 ? 1u << layer : 0}; }
    bool Has(int layer) const { return bits & Of(layer).bits; }
    void Set(int layer, bool has) { bits = has ? bits | Of(layer).bits : bits & ~Of(layer).bits; }
    bool operator==(const LayerMask&) const = default;

    std::uint32_t bits = 0;
};
void LoadAuthored(LayerMask& mask, const Authored& data, Loader& loader);

// What content/settings.yaml says. One for the world: Shared<WorldSettings>().
struct WorldSettings {
    struct Layer {
        int number = 0;
        std::string name;
        std::vector<std::string> touches; // the layers whose colliders it meets; it holds both ways
        DESCRIBE(Layer, void, number, name, touches)
    };

    // Takes the place of the present settings, and sets the clock's times.
    static Result<> Apply(const Authored& data);

    int FindLayer(std::string_view name) const; // -1 if nobody declares it
    std::string_view LayerName(int number) const;
    bool HasTag(std::string_view tag) const;

    std::vector<std::string> tags;
    std::vector<Layer> layers{{0, "Default", {"Default"}}, {5, "UI"}};
    // Classes that take their step before all others, in this order. A class stands for its subclasses too, unless
    // they are listed themselves.
    std::vector<std::string> fixedUpdateOrder, updateOrder, lateUpdateOrder;
    float fixedStep = 0.02f, maximumFrameTime = 0.0333f;

    DESCRIBE(WorldSettings, void, tags, layers, fixedUpdateOrder, updateOrder, lateUpdateOrder, fixedStep,
             maximumFrameTime)
};

inline int LayerNamed(std::string_view name) { return Shared<WorldSettings>().FindLayer(name); }

}
