#pragma once
#include "common/bundles/AssetDictionary.h"
#include "engine/assets/AssetBundle.h"
#include "engine/graphics/assets/Sprite.h"

// An asset that the AssetManager has found in a loaded bundle. AsListed and AsObject load it.
class BundledAsset {
public:
    BundledAsset(Ref<AssetBundle> bundle, AssetInfo info) : m_bundle(bundle), m_info(std::move(info)) {}

    // Finds an asset by its file name without extension. Needed for assets that no catalogue lists.
    static std::optional<std::string> GetAssetPathInBundle(const AssetBundle& bundle, std::string_view assetName);

    const AssetInfo& Info() const { return m_info; }

    // If the asset is only a part of a file, finds this part by its name. If the asset is a whole file, returns the
    // first object of class T in the file.
    template <class T> Ref<T> AsListed() const {
        if (m_info.isSubAsset) return SubAsset().As<T>();
        const Ref<T> loaded = Load<T>();
        if (!loaded && m_info.isObjectTemplate) ReportMissingComponent(CppName<T>());
        return loaded;
    }
    // Loads the first asset of class T in the asset's file. A picture file, for example, contains a texture and a
    // sprite.
    template <class T> Ref<T> AsObject() const {
        const Ref<T> loaded = Load<T>();
        if (std::is_same_v<T, Sprite> && !loaded) ReportMissingPart(FullName<T>());
        return loaded;
    }

private:
    template <class T> Ref<T> Load() const { return m_bundle ? m_bundle->Load<T>(m_info.assetPath) : nullptr; }
    Ref<Asset> SubAsset() const;
    static void ReportMissingPart(std::string_view className);
    void ReportMissingComponent(std::string_view className) const;

    Ref<AssetBundle> m_bundle;
    AssetInfo m_info;
};
