#pragma once
#include "engine/base/Loader.h"
#include "engine/base/Shared.h"

namespace engine {

// One bit for each of the 32 layers. In the content files, this is a list of layer names, or `all`.
struct LayerMask {
    static LayerMask All() { return {~0u}; }
    static LayerMask Of(int layer) { return {layer >= 0 && layer < 32 ? 1u << layer : 0}; }
    bool Has(int layer) const { return bits & Of(layer).bits; }
    void Set(int layer, bool has) { bits = has ? bits | Of(layer).bits : bits & ~Of(layer).bits; }
    bool operator==(const LayerMask&) const = default;

    std::uint32_t bits = 0;
};
void LoadAuthored(LayerMask& mask, const Authored& data, Loader& loader);

// The settings in content/settings.yaml. Read them from Shared<WorldSettings>().
struct WorldSettings {
    struct Layer {
        int number = 0;
        std::string name;
        // The names of the layers whose colliders can touch colliders of this layer. It is enough if one of two layers
        // names the other.
        std::vector<std::string> touches;
        DESCRIBE(Layer, void, number, name, touches)
    };

    // Loads the tags, layers and other settings of the World from `data`. Also sets the fixed step and the maximum
    // frame time of the Clock.
    static Result<> Apply(const Authored& data);

    int FindLayer(std::string_view name) const; // -1 if there is no such layer
    std::string_view LayerName(int number) const;
    bool HasTag(std::string_view tag) const;

    std::vector<std::string> tags;
    std::vector<Layer> layers{{0, "Default", {"Default"}}, {5, "UI"}};
    // Classes that are updated before all others, in this order. A listed class includes its subclasses, unless they
    // are listed too.
    std::vector<std::string> fixedUpdateOrder, updateOrder, lateUpdateOrder;
    float fixedStep = 0.02f, maximumFrameTime = 0.0333f;

    DESCRIBE(WorldSettings, void, tags, layers, fixedUpdateOrder, updateOrder, lateUpdateOrder, fixedStep,
             maximumFrameTime)
};

inline int LayerNamed(std::string_view name) { return Shared<WorldSettings>().FindLayer(name); }

}
