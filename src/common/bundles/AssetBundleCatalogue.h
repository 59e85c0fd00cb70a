#pragma once
#include "common/bundles/AssetBundleInfo.h"
#include "core/collections/OrderedMap.h"

// Merges all loaded catalogues into one list of bundles and their assets. If a bundle has variants, such as languages,
// only one of them is listed.
class AssetBundleCatalogue {
public:
    ENUMERATION(CatalogueLoadTypes, NotLoaded, StreamingAssets, LocalCache, Internet)

    // One asset of a bundle in a catalogue file. The field names are the keys in the file.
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

    // Reads the text of a catalogue file. May be called on any thread.
    static Result<SerializableAssetBundleCatalogue> Parse(std::string_view json);
    static NameAndVariant SplitBundleNameAndVariant(std::string_view nameWithVariant);
    static std::string AppendBundleFileExtension(std::string_view fileName, std::string_view extension);
    // Returns the name of the bundle's file.
    static std::string BundleNameWithCRC(std::string_view bundleName, std::uint32_t crc);

    // Adds the bundles of a catalogue. Returns the names of refused bundles: a catalogue from the network must not
    // replace bundles of the installed game.
    std::vector<std::string> LoadCatalogue(const SerializableAssetBundleCatalogue& contents,
                                           const CatalogueAddress& address, const Variants& variants,
                                           CatalogueLoadTypes loadType);
    // Removes the bundles of a catalogue, and returns their names.
    std::vector<std::string> UnloadCatalogue(const CatalogueAddress& address);
    CatalogueLoadTypes GetCatalogueLoadStatus(const CatalogueAddress& address) const;
    void UpdateCatalogueLoadStatus(const CatalogueAddress& address, CatalogueLoadTypes loadType);
    // Adds a bundle that no catalogue lists. Does nothing if there is already a bundle with this name, or if the bundle
    // is a variant other than `activeVariant`.
    void RegisterBundle(const AssetBundleInfo& bundle, std::string_view activeVariant);

    // GetBundleInfo and GetAssetInfo return null and log an error if the bundle is unknown. The returned pointers are
    // valid until the catalogue changes.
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
