#include "content/Builder.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "content/Inspection.h"
#include "content/PackageWriter.h"
#include "content/Sources.h"
#include "content/TreeExpander.h"
#include "engine/scene/World.h"
#include "engine/scene/WorldSettings.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>

namespace content {
namespace {

// Applies content/settings.yaml to the World. If the file has mistakes, the default settings stay.
Authored ApplySettings(const ContentFolder& folder, Stock& stock) {
    Loader loader;
    const Authored settings = folder.ReadYaml(settingsFile, loader).value_or(Authored());
    stock.Note(loader.Mistakes());
    const Result<> applied = WorldSettings::Apply(settings);
    if (applied) return settings;
    stock.Note(SplitLines(applied.error()));
    return {};
}

// Adds the asset AssetManagerConfiguration, from which the game's asset manager reads the bundle groups and the paths
// of the catalogues.
void AddConfiguration(BundlePlan& plan, Stock& stock) {
    const std::string& name = FullName<AssetManagerConfiguration>();
    stock.items.push_back(
        {Item::Kind::Asset, name, name, ToLower(name) + ".yaml", plan.Configuration(), &plan.GetPackage()});
}

// If an asset or one of its parts has a mistake, leaves out all parts of this asset.
void LeaveOutWhole(Stock& stock) {
    std::set<std::pair<const PlannedBundle*, std::string_view>> faulty;
    for (const Item& item : stock.items)
        if (item.faulty && item.kind != Item::Kind::Scene) faulty.emplace(item.bundle, item.path);
    for (Item& item : stock.items)
        if (item.kind == Item::Kind::Part && faulty.contains({item.bundle, item.path})) stock.LeaveOut(item);
}

std::vector<std::string> InReadingOrder(const std::set<std::string>& mistakes) {
    std::vector<std::string> sorted(mistakes.begin(), mistakes.end());
    std::ranges::stable_sort(sorted, {}, [](std::string_view mistake) {
        const std::string_view file = mistake.substr(0, mistake.find(':'));
        const std::string_view rest = mistake.substr(std::min(file.size() + 1, mistake.size()));
        return std::pair(file, ParseNumber<int>(rest.substr(0, rest.find(':'))).value_or(0));
    });
    return sorted;
}

}

std::vector<std::string> Build(const std::string& contentFolder, const std::string& packageFolder) {
    const World world;
    Stock stock;
    Loader loader;
    const ContentFolder folder(contentFolder, loader);
    const std::optional<Authored> planned = folder.ReadYaml(BundlePlan::file, loader);
    if (!planned) return loader.Mistakes(); // without a bundle plan, nothing can be packed
    BundlePlan plan(*planned, loader);
    const Authored settings = ApplySettings(folder, stock);

    const OutputFolders output(packageFolder);
    RecipeCache cache(folder, output.cache);
    MakeSources(folder, cache, plan, stock);
    // After a mistake, keep all cached results: the next build may need them.
    if (stock.mistakes.empty()) cache.DropUnused();
    AddConfiguration(plan, stock);
    plan.CheckNames(loader);
    stock.Note(loader.Mistakes());

    CheckNames(plan, stock);
    ExpandTrees(stock);
    Inspect(plan, stock);
    LeaveOutWhole(stock);
    WritePackage(plan, stock, settings, output);
    return InReadingOrder(stock.mistakes);
}

}
