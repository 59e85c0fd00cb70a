/*
 * Turns YAML text into a tree of Authored values. ParseYaml lets yaml-cpp build its node tree, and
 * one Converter walks down it recursively, with FillMap and Merge taking care of maps. Problems
 * with keys go to the loader and the walk continues, so one run can tell several; syntax errors
 * arrive as exceptions and end it.
 */
#include "content/Yaml.h"
#include <set>
#include <yaml-cpp/yaml.h>

namespace content {
namespace {

constexpr int deepestNesting = 100; // an anchor that contains itself would never end

class Converter {
public:
    Converter(std::string_view path, Loader& loader) : m_path(path), m_loader(loader) {}

    std::string Where(const YAML::Mark& mark) const { return fmt::format("{}:{}", m_path, std::max(mark.line, 0) + 1); }

    // The mark is passed separately because a map value is reported at the line of its key, even
    // if the value itself begins further down. A null node matches none of the three cases and
    // keeps an empty text.
    Authored Convert(const YAML::Node& node, const YAML::Mark& mark, int depth = 0) {
        if (depth > deepestNesting) throw YAML::Exception(mark, "this is nested too deeply");
        Authored converted = At(Where(mark));
        if (node.IsScalar()) converted.text = node.Scalar();
        if (node.IsMap()) FillMap(converted, node, depth);
        if (node.IsSequence()) {
            converted.form = Authored::Form::List;
            for (const YAML::Node& item : node) converted.items.push_back(Convert(item, item.Mark(), depth + 1));
        }
        return converted;
    }

private:
    void FillMap(Authored& map, const YAML::Node& node, int depth) {
        map.form = Authored::Form::Map;
        std::set<std::string> keys;
        Authored merged;
        for (const auto& pair : node) {
            Authored item = Field(pair.first.Scalar(), Convert(pair.second, pair.first.Mark(), depth + 1));
            if (!keys.insert(item.name).second) m_loader.Mistake(item, "this key stands twice in one map");
            else if (item.name == "<<") merged = std::move(item);
            else map.items.push_back(std::move(item));
        }
        // Merging waits until all own keys are known, so they win wherever `<<` stands in the map.
        if (!merged.IsEmpty()) Merge(map, merged, keys);
    }

    // Inserts the keys merged with `<<` before the map's own keys.
    void Merge(Authored& map, const Authored& merged, std::set<std::string>& keys) {
        // A name that is already in `keys` is passed over, so the first source wins among several.
        // Own `{b: 2}` merged with `{a: 1, b: 9}` gives `a: 1, b: 2`.
        std::vector<Authored> added;
        for (const Authored& source : merged.IsList() ? std::span(merged.items) : std::span(&merged, 1)) {
            if (!source.IsMap()) return m_loader.Mistake(merged, "only maps can be merged");
            for (const Authored& item : source.items)
                if (keys.insert(item.name).second) added.push_back(item);
        }
        map.items.insert(map.items.begin(), added.begin(), added.end());
    }

    std::string_view m_path;
    Loader& m_loader;
};

}

std::optional<Authored> ParseYaml(const std::string& text, std::string_view path, Loader& loader) {
    // The loader may already hold mistakes from elsewhere, so only an increase counts against this
    // text.
    const std::size_t mistakes = loader.Mistakes().size();
    Converter converter(path, loader);
    try {
        const YAML::Node root = YAML::Load(text);
        Authored data = converter.Convert(root, root.Mark());
        if (loader.Mistakes().size() == mistakes) return data;
    } catch (const YAML::Exception& error) {
        loader.Mistake(At(converter.Where(error.mark)), "this is no valid YAML: " + error.msg);
    }
    return {};
}

}
