/*
 * Turns authored settings into the shared WorldSettings and looks up layers by name or number.
 * Apply() fills and checks a local copy and publishes it only if the loader has no mistakes, so a
 * failed load leaves the shared settings and the Clock unchanged. Masks are resolved against the
 * shared settings.
 */
#include "engine/scene/WorldSettings.h"
#include "engine/base/Clock.h"
#include <algorithm>

namespace engine {

static int LoadLayer(const WorldSettings& settings, const Authored& data, std::string_view name, Loader& loader) {
    const int number = settings.FindLayer(name);
    if (number >= 0) return number;
    std::vector<std::string_view> known;
    for (const WorldSettings::Layer& layer : settings.layers) known.push_back(layer.name);
    loader.Unknown(data, "layer", name, known);
    return number;
}

void LoadAuthored(LayerMask& mask, const Authored& data, Loader& loader) {
    mask = data.text == "all" ? LayerMask::All() : LayerMask();
    if (data.text == "all" || data.IsEmpty()) return;
    // A single name is read as a list of one. An unknown name yields -1, for which LayerMask::Of()
    // has no bit, so Set() then changes nothing.
    for (const Authored& item : data.IsList() ? std::span(data.items) : std::span(&data, 1))
        mask.Set(LoadLayer(Shared<WorldSettings>(), item, item.text, loader), true);
}

Result<> WorldSettings::Apply(const Authored& data) {
    WorldSettings settings;
    Loader loader;
    loader.Load(settings, data);
    // Equal sizes ensure that items[i] is the source of layers[i].
    if (const Authored* authored = data.Find("layers"); authored && authored->items.size() == settings.layers.size()) {
        LayerMask taken;
        for (std::size_t i = 0; i < settings.layers.size(); ++i) {
            const Layer& layer = settings.layers[i];
            // This is also the range check: 32 or -1 has no bit, so not even All() contains it.
            if (!LayerMask::All().Has(layer.number) || taken.Has(layer.number))
                loader.Mistake(authored->items[i], "each layer has a number of its own, from 0 to 31");
            taken.Set(layer.number, true);
            for (const std::string& other : layer.touches) LoadLayer(settings, authored->items[i], other, loader);
        }
    }
    if (!loader.Mistakes().empty()) return loader.Outcome();

    Clock::SetFixedStep(settings.fixedStep);
    Clock::SetMaximumFrameTime(settings.maximumFrameTime);
    Shared<WorldSettings>() = std::move(settings);
    return {};
}

int WorldSettings::FindLayer(std::string_view name) const {
    const auto found = std::ranges::find(layers, name, &Layer::name);
    return found == layers.end() ? -1 : found->number;
}

// The returned view points into the layer's name, so it must not be kept across a successful
// Apply().
std::string_view WorldSettings::LayerName(int number) const {
    const auto found = std::ranges::find(layers, number, &Layer::number);
    return found == layers.end() ? std::string_view() : found->name;
}

bool WorldSettings::HasTag(std::string_view tag) const { return std::ranges::find(tags, tag) != tags.end(); }

}
