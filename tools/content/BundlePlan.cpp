/*
 * Decides which bundle a content file goes into and turns the bundles into the configuration that
 * lists their groups. The constructor reads the rules and creates the bundles with fixed names; a
 * bundle with * in its name appears when HolderOf meets its first file. CheckNames, Bundles and
 * Configuration therefore see the full set only after HolderOf was asked about all files. Pointers
 * to bundles stay valid while the plan lives, since a std::map doesn't move its elements.
 */
#include "content/BundlePlan.h"
#include "engine/assets/Package.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <set>

namespace content {
namespace {

struct Fit {
    int closeness = 0; // higher if more of the path is named and not matched by *
    std::string star;
};

std::optional<Fit> Match(std::string_view held, const std::vector<std::string>& steps) {
    const std::vector<std::string> wanted = Split(held == "." ? "" : held, '/', EmptyParts::Drop);
    if (wanted.size() > steps.size()) return {};
    Fit fit;
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        if (wanted[i] == "*") fit.star = steps[i];
        else if (wanted[i] != steps[i]) return {};
        fit.closeness += wanted[i] == "*" ? 2 : 3;
    }
    return fit;
}

}

std::string_view PlannedBundle::BaseName() const { return std::string_view(name).substr(0, name.rfind('.')); }

// Without a point, BaseName is the whole name and one more would lie past its end, where substr
// throws. For "common", min(6, 7) gives 6 and thus an empty variant.
std::string_view PlannedBundle::Variant() const {
    return std::string_view(name).substr(std::min(name.size(), BaseName().size() + 1));
}

bool PlannedBundle::IsPackage() const { return name == Package::fileName; }

// The first rule bears the package's name, by which BundleOf recognises it. It copies that name
// from m_package, which must stay declared before m_rules.
BundlePlan::BundlePlan(const Authored& data, Loader& loader)
    : m_package{std::string(Package::fileName)}, m_rules{{m_package.name}}, m_configuration(At(data.where)) {
    static constexpr std::string_view keys[] = {"package", "bundles", "configuration"};
    for (const Authored& item : data.items) {
        if (item.name == "package") loader.Load(m_rules.front().holds, item);
        else if (item.name == "configuration") m_configuration = item;
        else if (item.name != "bundles") loader.Unknown(item, "key", item.name, keys);
    }
    if (const Authored* bundles = data.Find("bundles")) {
        for (const Authored& written : bundles->items) {
            Rule& rule = m_rules.emplace_back(Rule{.where = written.where});
            loader.Load(rule, written);
            // A bundle with a fixed name exists from here on, even if no file ever goes into it.
            if (!rule.name.contains('*')) BundleOf(rule, {});
        }
    }
}

// With the star "salt", a rule named "zone_*" yields the bundle "zone_salt". If the bundle exists
// already, it is returned as it is: group, external and place stay those of the rule that created
// it.
PlannedBundle& BundlePlan::BundleOf(const Rule& rule, std::string_view star) {
    const std::string name = ReplaceAll(rule.name, "*", star);
    if (name == m_package.name) return m_package;
    return m_bundles.try_emplace(name, name, ReplaceAll(rule.group, "*", star), rule.external, rule.where)
        .first->second;
}

PlannedBundle* BundlePlan::HolderOf(std::string_view path) {
    const std::vector<std::string> steps = Split(path.substr(0, path.size() - Paths::Extension(path).size()), '/');
    const Rule* holder = nullptr;
    // Starts below 0 so that a rule holding "." can still win when nothing closer fits. On equal
    // closeness the earlier rule stays.
    Fit closest{-1};
    for (const Rule& rule : m_rules) {
        for (const std::string& held : rule.holds) {
            const std::optional<Fit> fit = Match(held, steps);
            if (!fit || fit->closeness <= closest.closeness) continue;
            holder = &rule;
            closest = *fit;
        }
    }
    return holder ? &BundleOf(*holder, closest.star) : nullptr;
}

// Creates nothing: a bundle from a rule with * is null here until HolderOf has made it.
PlannedBundle* BundlePlan::Find(std::string_view name) {
    if (name == m_package.name) return &m_package;
    const auto found = m_bundles.find(name);
    return found == m_bundles.end() ? nullptr : &found->second;
}

std::vector<const PlannedBundle*> BundlePlan::Bundles() const {
    std::vector<const PlannedBundle*> bundles;
    for (const auto& named : m_bundles) bundles.push_back(&named.second);
    return bundles;
}

void BundlePlan::CheckNames(Loader& loader) const {
    for (const auto& [name, bundle] : m_bundles) {
        const auto mistake = [&](std::string_view text) {
            loader.Mistake(At(bundle.where), fmt::format("the bundle \"{}\" {}", name, text));
        };
        // The tests form a chain, so a bundle gets one mistake at most. "voices.fr" fails the
        // second test, as its variant lacks "lang_"; "voices.lang_fr" passes it but then needs
        // "voices.lang_en".
        if (!Paths::IsPlainName(name) || name == fallbackVariant) mistake("needs another name");
        else if (name.contains('.') && (bundle.BaseName().contains('.') || !bundle.Variant().starts_with("lang_")))
            mistake("may have a point only before a language variant, as in \"voices.lang_en\"");
        else if (name.contains('.') && !m_bundles.contains(fmt::format("{}.{}", bundle.BaseName(), fallbackVariant)))
            mistake(fmt::format("needs the variant {} beside it", fallbackVariant));
        else if (bundle.external && !bundle.group.empty()) mistake("is external, so no group can count on it");
    }
}

Authored BundlePlan::Configuration() const {
    // Sets of base names merge the variants: "voices.lang_en" and "voices.lang_fr" in one group
    // are listed once, as "voices". Bundles without a group are left out.
    std::map<std::string, std::set<std::string>> groups;
    for (const auto& [name, bundle] : m_bundles)
        if (!bundle.group.empty()) groups[bundle.group].emplace(bundle.BaseName());

    Authored list = Authored::List({}, "m_assetBundleGroups");
    for (const auto& [group, names] : groups) {
        Authored members = Authored::List({}, "BundleNames");
        for (const std::string& name : names) members.items.push_back(Authored::Text(name));
        list.items.push_back(Authored::Map({Field("GroupName", group), std::move(members)}));
    }
    // Works on a copy, so that a second call doesn't add the list twice. The form is set because
    // the plan may have no configuration written.
    Authored fields = m_configuration;
    fields.form = Authored::Form::Map;
    fields.items.push_back(std::move(list));
    return fields;
}

std::string BundlePlan::ConfiguredText(std::string_view field, std::string_view byDefault) const {
    const Authored* value = m_configuration.Find(field);
    if (!value) value = m_configuration.Find("m_" + std::string(field));
    return std::string(value ? value->text : byDefault);
}

}
