#pragma once
#include "core/Engine.h"
#include "engine/text/Unicode.h"

// Where a named asset lies.
struct AssetInfo {
    std::string id, assetPath;
    std::string bundleName;        // without its variant
    bool isSubAsset = false;       // one of several at its path, found by its exact name
    bool isObjectTemplate = false; // callers ask for one of its components
};

// Assets by name, without regard to case. Of two with one name, the later stays.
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
