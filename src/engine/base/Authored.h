#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Authored data as it was read: a text, a list or a map. The content builder makes it from YAML and bundles keep it in
// binary; classes see only this. Numbers and flags are texts, and so are the bytes of a picture or a sound.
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
    // Nothing was written here: it serves as an empty text, list or record, and as a reference to none.
    bool IsEmpty() const { return text.empty() && items.empty(); }
    const Authored* Find(std::string_view key) const {
        for (const Authored& item : items)
            if (item.name == key) return &item;
        return nullptr;
    }

    std::string name; // its key, in a map
    std::string text;
    std::vector<Authored> items;
    Form form = Form::Text;
    std::string where; // "file:line", known to the builder only
};

}
