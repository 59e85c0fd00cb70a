#pragma once
#include "common/bundles/AssetBundleInfo.h"
#include "core/collections/OrderedMap.h"

// All loaded catalogues as one: which bundles there are, where they lie and what they hold. The AssetManager owns it.
// Of a bundle that comes in variants, "voices.lang_fr", it keeps one, under the bare name.
class AssetBundleCatalogue {
public:
    ENUMERATION(CatalogueLoadTypes, NotLoaded, StreamingAssets, LocalCache, Internet)

    // The records of a catalogue file. The names of their fields are its keys.
    struct SerializableAssetInfo {
        std::string name, path;
        int isSub = 0, isGO = 0;

        DESCRIBE(SerializableAssetInfo, void, name, path, isSub, isGO)
    };
    struct SerializableBundleInfo {
        std::string name, filename, hash;
        std::uint32_t crc = 0;
        std::vector<std::string> dependencies;
        std::vector<SerializableAssetInfo> assetList;
        AssetBundleInfo::AssetBundleType m_bundleType = AssetBundleInfo::AssetBundleType::InApp;
        std::int64_t FileSizeBytes = 0;
        std::string FileExtension;

        DESCRIBE(SerializableBundleInfo, void, name, filename, hash, crc, dependencies, assetList, m_bundleType,
                 FileSizeBytes, FileExtension)
    };
    struct SerializableAssetBundleCatalogue {
        std::vector<SerializableBundleInfo> m_bundleInfo;

        DESCRIBE(SerializableAssetBundleCatalogue, void, m_bundleInfo)
    };

    struct Variants {
        std::string active, fallback;
    };
    struct NameAndVariant {
        std::string_view name;
        std::optional<std::string_view> variant;
    };

    // On any thread.
    static Result<SerializableAssetBundleCatalogue> Parse(std::string_view json);
    static NameAndVariant SplitBundleNameAndVariant(std::string_view nameWithVariant);
    static std::string AppendBundleFileExtension(std::string_view fileName, std::string_view extension);
    static std::string BundleNameWithCRC(std::string_view bundleName, std::uint32_t crc); // for its file

    // A bundle or asset takes the place of an earlier one of its name. But a catalogue from the network never replaces
    // what the package has: it adds bundles, and renews those that came from the network too. Answers with the names of
    // the bundles that it was refused.
    std::vector<std::string> LoadCatalogue(const SerializableAssetBundleCatalogue& contents,
                                           const CatalogueAddress& address, const Variants& variants,
                                           CatalogueLoadTypes loadType);
    // Answers with the bundles that it listed.
    std::vector<std::string> UnloadCatalogue(const CatalogueAddress& address);
    CatalogueLoadTypes GetCatalogueLoadStatus(const CatalogueAddress& address) const;
    void UpdateCatalogueLoadStatus(const CatalogueAddress& address, CatalogueLoadTypes loadType);
    // One that no catalogue lists; nothing happens for a known name or another variant than the active one.
    void RegisterBundle(const AssetBundleInfo& bundle, std::string_view activeVariant);

    // These two last until the catalogue changes. Asking for an unknown bundle is logged.
    const AssetBundleInfo* GetBundleInfo(std::string_view bundleName) const;
    const AssetInfo* GetAssetInfo(std::string_view assetName, std::string_view bundleName = {}) const;
    std::vector<std::string> GetBundleNames() const;

private:
    struct LoadedCatalogue {
        CatalogueAddress address;
        CatalogueLoadTypes loadType;
    };

    bool IsPackaged(std::string_view bundleName) const;
    void AddBundle(const std::string& name, const SerializableBundleInfo& record, const CatalogueAddress& address);

    AssetDictionary m_globalAssetLookup;
    OrderedMap<std::string, AssetBundleInfo> m_bundleLookup;
    std::vector<LoadedCatalogue> m_loadedCatalogues;
};
