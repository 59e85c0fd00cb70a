#pragma once
#include "common/bundles/AssetDictionary.h"
#include "engine/assets/AssetBundle.h"

// An asset that the AssetManager has found in a loaded bundle, ready to be loaded as some class.
class BundledAsset {
public:
    BundledAsset(Ref<AssetBundle> bundle, AssetInfo info) : m_bundle(bundle), m_info(std::move(info)) {}

    // By its file name alone, without the extension: for what no catalogue lists.
    static std::optional<std::string> GetAssetPathInBundle(const AssetBundle& bundle, std::string_view assetName);

    const AssetInfo& Info() const { return m_info; }

    // As its catalogue entry says: a named part, a template's component, or else as AsObject.
    template <class T> Ref<T> AsListed() const {
        if (m_info.isSubAsset) return SubAsset().As<T>();
        const Ref<T> loaded = AsObject<T>();
        if (!loaded && m_info.isObjectTemplate) ReportMissingComponent(CppName<T>());
        return loaded;
    }
    // The first at its path that is a T, so a picture's sprite too.
    template <class T> Ref<T> AsObject() const { return m_bundle ? m_bundle->Load<T>(m_info.assetPath) : nullptr; }

private:
    Ref<Asset> SubAsset() const;
    void ReportMissingComponent(std::string_view className) const;

    Ref<AssetBundle> m_bundle;
    AssetInfo m_info;
};
