#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A piece of content: a text, a list or a map. The content builder reads it from YAML, and bundles store it in binary
// form. Numbers, flags and the bytes of a picture or sound are texts too.
struct Authored {
    enum class Form : std::uint8_t { Text, List, Map };

    static Authored Text(std::string text, std::string name = {}) { return {std::move(name), std::move(text)}; }
    static Authored List(std::vector<Authored> items, std::string name = {}) {
        return {std::move(name), {}, std::move(items), Form::List};
    }
    static Authored Map(std::vector<Authored> items, std::string name = {}) {
        return {std::move(name), {}, std::move(items), Form::Map};
    }

    bool IsText() const { return form == Form::Text; }
    bool IsList() const { return form == Form::List; }
    bool IsMap() const { return form == Form::Map; }
    // True for an empty text, list or map. The Loader makes no difference between the three.
    bool IsEmpty() const { return text.empty() && items.empty(); }
    const Authored* Find(std::string_view key) const {
        for (const Authored& item : items)
            if (item.name == key) return &item;
        return nullptr;
    }

    std::string name; // the key, if this is an item of a map
    std::string text;
    std::vector<Authored> items;
    Form form = Form::Text;
    std::string where; // "file:line"; only set in the content builder
};

}
