#pragma once
#include "content/Recipe.h"
#include <map>

namespace content {

struct PlannedBundle {
    // For the bundle "voices.lang_fr", the base name is "voices" and the variant is "lang_fr".
    std::string_view BaseName() const;
    std::string_view Variant() const;
    bool IsPackage() const;

    std::string name, group;
    bool external = false;
    std::string where;
};

// The bundles that content/bundles.yaml lists, and which files each of them holds.
class BundlePlan {
public:
    static constexpr std::string_view file = "bundles.yaml";
    static constexpr std::string_view firstGroup = "preboot", lastingGroup = "appload", fallbackVariant = "lang_en";

    BundlePlan(const Authored& data, Loader& loader);
    BundlePlan(const BundlePlan&) = delete;

    PlannedBundle& GetPackage() { return m_package; }
    // Returns the bundle that holds a file, or null. A bundle with * in its name is created when its first file is
    // found.
    PlannedBundle* HolderOf(std::string_view path);
    PlannedBundle* Find(std::string_view name);
    // All bundles except the package, sorted by name.
    std::vector<const PlannedBundle*> Bundles() const;
    void CheckNames(Loader& loader) const;

    // Returns the fields of the asset AssetManagerConfiguration, including the bundle groups.
    Authored Configuration() const;
    std::string ConfiguredText(std::string_view field, std::string_view byDefault) const;

private:
    struct Rule {
        std::string name, group;
        std::vector<std::string> holds;
        bool external = false;
        std::string where;
        DESCRIBE(Rule, void, name, group, holds, external)
    };

    PlannedBundle& BundleOf(const Rule& rule, std::string_view star);

    PlannedBundle m_package;
    std::vector<Rule> m_rules; // each tells which files a bundle holds; the first is for the package
    std::map<std::string, PlannedBundle, std::less<>> m_bundles;
    Authored m_configuration;
};

}
