#pragma once
#include "core/Engine.h"
#include "engine/text/Unicode.h"

// The location of an asset: its bundle, and its path inside the bundle.
struct AssetInfo {
    std::string id, assetPath;
    std::string bundleName;  // without the variant: "voices", not "voices.lang_fr"
    bool isSubAsset = false; // one of several assets at assetPath, found by its exact name
    bool isObjectTemplate = false;
};

// Finds assets by name, ignoring case. If two assets have the same name, the one that was added last is kept.
class AssetDictionary {
public:
    const AssetInfo* GetAssetInfo(std::string_view name) const {
        const auto found = m_assets.find(ToLower(name));
        return found == m_assets.end() ? nullptr : &found->second;
    }
    bool ContainsAsset(std::string_view name) const { return GetAssetInfo(name); }
    void AddAssetInfo(const AssetInfo& asset) { m_assets[ToLower(asset.id)] = asset; }
    bool RemoveAssetInfo(const AssetInfo& asset) { return m_assets.erase(ToLower(asset.id)); }

    auto Assets() const { return std::views::values(m_assets); }

private:
    std::unordered_map<std::string, AssetInfo> m_assets;
};
