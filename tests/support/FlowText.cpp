/*
 * Parses flow text by recursive descent and loads the result into a component. The helpers cut
 * what they read from the front of the caller's view, so the view itself is the reading position.
 * References in the fields are looked up by name among the existing assets.
 */
#include "support/FlowText.h"
#include "engine/base/Asset.h"
#include "engine/text/Strings.h"

using namespace engine;

namespace {

// Leaves the end sign in the text for the caller to take. If none of the signs follows, the word
// is the whole rest.
std::string TakeWord(std::string_view& text, const char* ends) {
    const std::string_view word = text.substr(0, text.find_first_of(ends));
    text.remove_prefix(word.size());
    return std::string(Trimmed(word));
}

bool Take(std::string_view& text, char sign) {
    text = Trimmed(text);
    if (!text.starts_with(sign)) return false;
    text.remove_prefix(1);
    return true;
}

Authored TakeValue(std::string_view& text) {
    const bool isMap = Take(text, '{');
    if (!isMap && !Take(text, '[')) return Authored::Text(TakeWord(text, ",]}"));
    Authored whole = isMap ? Authored::Map({}) : Authored::List({});
    const char end = isMap ? '}' : ']';
    for (bool first = true; !Take(text, end); first = false) {
        // Before the second and later items a comma is due: "[1, 2]" reads 1, takes the comma,
        // reads 2, then meets the end sign.
        if (!first && !Take(text, ','))
            throw std::invalid_argument(fmt::format("a comma or {} before \"{}\"", end, text));
        std::string name = isMap ? TakeWord(text, ":") : "";
        if (isMap) Take(text, ':');
        whole.items.push_back(TakeValue(text));
        whole.items.back().name = std::move(name);
    }
    return whole;
}

// Resolves a reference by the asset's name, among the assets that the test has made.
class AssetNames : public Loader {
    void LoadReference(void* field, const Shape& shape, const Authored& data) override {
        // Several assets may share a name, so the search goes on until the field accepts one as
        // its target.
        for (const Ref<Asset>& asset : Asset::All())
            if (asset->Name() == data.text && shape.setTarget(field, asset.Get())) return;
        Loader::LoadReference(field, shape, data);
    }
};

}

Authored FromFlowText(std::string_view text) { return TakeValue(text); }

Component& AddAuthored(Object& object, const Type& type, std::string_view fields) {
    const bool wasOn = object.SwitchedOn();
    // The object stays off until the fields are loaded, so the component is never active with only
    // its defaults.
    object.SetActive(false);
    Component& component = object.Add(type);
    AssetNames loader;
    loader.LoadFields(component, FromFlowText(fields));
    if (const Result<> outcome = loader.Outcome(); !outcome) throw std::invalid_argument(outcome.error());
    object.SetActive(wasOn);
    return component;
}
