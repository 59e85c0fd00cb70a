#include "common/bundles/AssetBundleCatalogue.h"
#include "core/files/ResourceUtils.h"
#include "core/json/JSONHashtable.h"
#include "core/json/JSONReader.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"

namespace {

using BundleRecord = AssetBundleCatalogue::SerializableBundleInfo;

// Selects one record for each bundle. If a bundle has several variants, such as languages, prefers the active variant
// to the fallback.
OrderedMap<std::string, const BundleRecord*> SelectVariants(std::span<const BundleRecord> records,
                                                            const AssetBundleCatalogue::Variants& variants) {
    OrderedMap<std::string, const BundleRecord*> selected;
    for (const BundleRecord& record : records) {
        const auto [name, variant] = AssetBundleCatalogue::SplitBundleNameAndVariant(record.name);
        if (!variant || variant == variants.active) selected[name] = &record;
    }
    for (const BundleRecord& record : records) {
        const auto [name, variant] = AssetBundleCatalogue::SplitBundleNameAndVariant(record.name);
        if (variant == variants.fallback) selected.try_emplace(name, &record);
    }
    return selected;
}

}

auto AssetBundleCatalogue::Parse(std::string_view json) -> Result<SerializableAssetBundleCatalogue> {
    const auto tree = Quovell::JSONReader::Read(WithoutByteOrderMark(json));
    const auto* object = tree ? dynamic_cast<const Quovell::JSONHashtable*>(tree->get()) : nullptr;
    // Check for "m_bundleInfo": otherwise, a server's error message in JSON would count as an empty catalogue.
    if (object && object->GetArray("m_bundleInfo")) return JSONRecord::Read<SerializableAssetBundleCatalogue>(json);
    return Failure("Failed to deserialise asset bundle catalogue from json");
}

auto AssetBundleCatalogue::SplitBundleNameAndVariant(std::string_view nameWithVariant) -> NameAndVariant {
    const std::size_t point = nameWithVariant.rfind('.');
    if (point == std::string_view::npos) return {nameWithVariant};
    return {nameWithVariant.substr(0, point), nameWithVariant.substr(point + 1)};
}

std::string AssetBundleCatalogue::AppendBundleFileExtension(std::string_view fileName, std::string_view extension) {
    return extension.empty() ? std::string(fileName) : fmt::format("{}.{}", fileName, extension);
}

std::string AssetBundleCatalogue::BundleNameWithCRC(std::string_view bundleName, std::uint32_t crc) {
    return fmt::format("{}-{}", bundleName, crc);
}

std::vector<std::string> AssetBundleCatalogue::LoadCatalogue(const SerializableAssetBundleCatalogue& contents,
                                                             const CatalogueAddress& address, const Variants& variants,
                                                             CatalogueLoadTypes loadType) {
    std::vector<std::string> refused;
    for (const auto& [name, record] : SelectVariants(contents.m_bundleInfo, variants)) {
        const bool isAllowed = loadType == CatalogueLoadTypes::StreamingAssets ||
                               (AssetBundleInfo::IsFetched(record->m_bundleType) && !IsPackaged(name));
        if (isAllowed) AddBundle(name, *record, address);
        else refused.push_back(name);
    }
    UpdateCatalogueLoadStatus(address, loadType);
    return refused;
}

std::vector<std::string> AssetBundleCatalogue::UnloadCatalogue(const CatalogueAddress& address) {
    std::vector<std::string> names;
    if (!std::erase_if(m_loadedCatalogues, [&](const LoadedCatalogue& loaded) { return loaded.address == address; }))
        return names;

    for (auto& [name, bundle] : std::exchange(m_bundleLookup, {})) {
        if (bundle.catalogue != address) {
            m_bundleLookup[name] = std::move(bundle);
            continue;
        }
        for (const AssetInfo& asset : bundle.assetLookup.Assets()) {
            const AssetInfo* known = m_globalAssetLookup.GetAssetInfo(asset.id);
            if (known && known->bundleName == name) m_globalAssetLookup.RemoveAssetInfo(asset);
        }
        names.push_back(name);
    }
    return names;
}

auto AssetBundleCatalogue::GetCatalogueLoadStatus(const CatalogueAddress& address) const -> CatalogueLoadTypes {
    const auto loaded = std::ranges::find(m_loadedCatalogues, address, &LoadedCatalogue::address);
    return loaded == m_loadedCatalogues.end() ? CatalogueLoadTypes::NotLoaded : loaded->loadType;
}

void AssetBundleCatalogue::UpdateCatalogueLoadStatus(const CatalogueAddress& address, CatalogueLoadTypes loadType) {
    const auto loaded = std::ranges::find(m_loadedCatalogues, address, &LoadedCatalogue::address);
    if (loaded == m_loadedCatalogues.end()) m_loadedCatalogues.push_back({address, loadType});
    else loaded->loadType = loadType;
}

void AssetBundleCatalogue::RegisterBundle(const AssetBundleInfo& bundle, std::string_view activeVariant) {
    const auto [name, variant] = SplitBundleNameAndVariant(bundle.nameWithVariant);
    if ((variant && variant != activeVariant) || m_bundleLookup.contains(name)) return;
    m_bundleLookup[bundle.nameWithVariant] = bundle;
}

const AssetBundleInfo* AssetBundleCatalogue::GetBundleInfo(std::string_view bundleName) const {
    const auto found = m_bundleLookup.find(bundleName);
    if (!bundleName.empty() && found != m_bundleLookup.end()) return &found->second;
    QVOutput::LogError("Attempting to get info for unknown bundle {}", bundleName);
    return nullptr;
}

const AssetInfo* AssetBundleCatalogue::GetAssetInfo(std::string_view assetName, std::string_view bundleName) const {
    if (bundleName.empty()) return m_globalAssetLookup.GetAssetInfo(assetName);
    const AssetBundleInfo* bundle = GetBundleInfo(bundleName);
    return bundle ? bundle->assetLookup.GetAssetInfo(assetName) : nullptr;
}

std::vector<std::string> AssetBundleCatalogue::GetBundleNames() const {
    const auto names = std::views::keys(m_bundleLookup);
    return {names.begin(), names.end()};
}

bool AssetBundleCatalogue::IsPackaged(std::string_view bundleName) const {
    const auto found = m_bundleLookup.find(bundleName);
    return found != m_bundleLookup.end() && !found->second.ComesFromNetwork();
}

void AssetBundleCatalogue::AddBundle(const std::string& name, const SerializableBundleInfo& record,
                                     const CatalogueAddress& address) {
    const std::string file = AppendBundleFileExtension(record.filename, record.FileExtension);
    AssetBundleInfo bundle{.nameWithVariant = record.name,
                           .path = ResourceUtils::CombinePaths(address.bundleFolder, file),
                           .bundleType = record.m_bundleType,
                           .hash = BundleVersion::Parse(record.hash),
                           .crc = record.crc,
                           .dependencies = {name},
                           .catalogue = address,
                           .fileSizeBytes = record.FileSizeBytes};
    std::ranges::copy(record.dependencies, std::back_inserter(bundle.dependencies));
    for (const SerializableAssetInfo& listed : record.assetList) {
        const AssetInfo asset{listed.name, listed.path, name, listed.isSub == 1, listed.isGO == 1};
        bundle.assetLookup.AddAssetInfo(asset);
        const AssetInfo* known = m_globalAssetLookup.GetAssetInfo(asset.id);
        if (!known || !bundle.ComesFromNetwork() || !IsPackaged(known->bundleName))
            m_globalAssetLookup.AddAssetInfo(asset);
    }
    m_bundleLookup[name] = std::move(bundle);
}
