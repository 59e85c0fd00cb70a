#pragma once
#include "engine/base/Type.h"
#include <string>

namespace engine {

// What bundles hold and everybody shares: data, pictures, meshes, sounds. A bundle owns those that were loaded from it;
// those that code makes belong to the engine until they are destroyed or the world ends.
class Asset : public Tracked {
public:
    // With the defaults of its class.
    template <class T> static T& Make(std::string name = {}) {
        return static_cast<T&>(Make(T::s_type, std::move(name)));
    }
    static Asset& Make(const Type& type, std::string name = {});
    // For loaders: the asset is filled, then finished.
    static Asset& MakeUnfinished(const Type& type, std::string name);
    void Finish();
    // With all described fields; the assets that they refer to stay shared.
    template <class T> static T& Copy(const T& asset) { return static_cast<T&>(asset.CopyAsset()); }

    // References read none at once; the memory stays until the end of the frame.
    void Destroy();

    // All that exist, in the order in which they were loaded or made.
    static std::vector<Ref<Asset>> All();
    static std::uint64_t CountOfMade(); // so far: as long as it stays, All() has none that is new

    const std::string& Name() const { return m_assetName; }
    void SetName(std::string name) { m_assetName = std::move(name); }
    const Type& GetType() const { return *DescribedType(); }
    std::string ToText() const; // "Saltmere (ZoneData)"

    // For the world: frees the memory of destroyed ones; destroys all.
    static void FreeDestroyed();
    static void DestroyAll();

protected:
    virtual void OnCreate() {} // with its authored or copied fields in place
    virtual void OnDestroy() {}

private:
    Asset& CopyAsset() const;
    void Call(void (Asset::*hook)());

    std::string m_assetName;
    bool m_finished = false, m_leaving = false;

    DESCRIBE(Asset, void)
};

}
