#pragma once
#include "common/bundles/AssetDictionary.h"
#include "engine/assets/BundleVersion.h"

// Tells where a catalogue and its bundles are stored.
struct CatalogueAddress {
    std::string path; // file path or web address of the catalogue file
    std::string bundleFolder;

    bool operator==(const CatalogueAddress&) const = default;
};

// Describes one bundle, as listed in a catalogue.
struct AssetBundleInfo {
    ENUMERATION(AssetBundleType, InApp, Downloaded, External, PlatformDownload)

    bool ComesFromNetwork() const { return IsFetched(bundleType); }
    static bool IsFetched(AssetBundleType type) {
        return type == AssetBundleType::Downloaded || type == AssetBundleType::External;
    }

    std::string nameWithVariant;
    std::string path;
    AssetBundleType bundleType = AssetBundleType::InApp;
    BundleVersion hash;
    std::uint32_t crc = 0;
    std::vector<std::string> dependencies; // names of this bundle and of all bundles that it needs
    CatalogueAddress catalogue;
    std::int64_t fileSizeBytes = 0;
    AssetDictionary assetLookup;
};
