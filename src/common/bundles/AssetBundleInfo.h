#pragma once
#include "common/bundles/AssetDictionary.h"
#include "engine/assets/BundleVersion.h"

// What tells one catalogue from another.
struct CatalogueAddress {
    std::string path; // of the catalogue itself: a file or a web address
    std::string bundleFolder;

    bool operator==(const CatalogueAddress&) const = default;
};

// What a catalogue says of one bundle.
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
    std::vector<std::string> dependencies; // its own name first
    CatalogueAddress catalogue;
    std::int64_t fileSizeBytes = 0;
    AssetDictionary assetLookup;
};
