#pragma once
#include "content/Recipe.h"
#include <map>

namespace content {

struct PlannedBundle {
    // Of "voices.lang_fr": "voices" and "lang_fr".
    std::string_view BaseName() const;
    std::string_view Variant() const;
    bool IsPackage() const;

    std::string name, group;
    bool external = false;
    std::string where;
};

// What content/bundles.yaml says: which bundles there are, and which files each holds.
class BundlePlan {
public:
    static constexpr std::string_view file = "bundles.yaml";
    static constexpr std::string_view firstGroup = "preboot", lastingGroup = "appload", fallbackVariant = "lang_en";

    BundlePlan(const Authored& data, Loader& loader);
    BundlePlan(const BundlePlan&) = delete;

    PlannedBundle& GetPackage() { return m_package; }
    // A bundle with * in its name comes to be with its first file. None if nobody holds the file.
    PlannedBundle* HolderOf(std::string_view path);
    PlannedBundle* Find(std::string_view name);
    // By name, without the package.
    std::vector<const PlannedBundle*> Bundles() const;
    void CheckNames(Loader& loader) const;

    // The fields of the asset AssetManagerConfiguration, with the groups.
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
    std::vector<Rule> m_rules; // the package's first
    std::map<std::string, PlannedBundle, std::less<>> m_bundles;
    Authored m_configuration;
};

}
