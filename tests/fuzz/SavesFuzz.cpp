#include "common/bundles/AssetBundleCatalogue.h"
#include "common/saves/SaveText.h"
#include "fuzz/Fuzz.h"

// Properties that can be read must be the same after the next save.
FUZZ_TARGET(save_text) {
    const Result<SaveText::Contents> read = SaveText::Parse(input);
    if (!read) return;
    std::string text;
    SaveText::Write(read->properties, text);
    const Result<SaveText::Contents> again = SaveText::Parse(text);
    Require(again && again->fitsItsCount);
    Require(std::ranges::equal(read->properties, again->properties,
                               [](const auto& a, const auto& b) { return a.name == b.name && a.value == b.value; }));
}

// All bundles of a catalogue must be in the catalogue's folder, and must be removed together with the catalogue.
FUZZ_TARGET(bundle_catalogue) {
    const auto contents = AssetBundleCatalogue::Parse(input);
    if (!contents) return;
    const CatalogueAddress address{"https://content.example/catalogue", "https://content.example/"};
    AssetBundleCatalogue catalogue;
    catalogue.LoadCatalogue(*contents, address, {"lang_fr", "lang_en"},
                            AssetBundleCatalogue::CatalogueLoadTypes::Internet);
    const std::vector<std::string> names = catalogue.GetBundleNames();
    for (const std::string& name : names)
        Require(name.empty() || catalogue.GetBundleInfo(name)->path.starts_with(address.bundleFolder));

    Require(catalogue.UnloadCatalogue(address) == names);
    for (const auto& bundle : contents->m_bundleInfo)
        for (const auto& asset : bundle.assetList) Require(!catalogue.GetAssetInfo(asset.name));
}
