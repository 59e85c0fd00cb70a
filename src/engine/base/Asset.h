#pragma once
#include "engine/base/Type.h"
#include <string>

namespace engine {

// Base class of shared data, such as pictures, meshes, sounds and tables. A bundle owns the assets that were loaded
// from it. Assets made by code exist until Destroy is called or the World ends.
class Asset : public Tracked {
public:
    // Makes an asset whose fields have their default values.
    template <class T> static T& Make(std::string name = {}) {
        return static_cast<T&>(Make(T::s_type, std::move(name)));
    }
    static Asset& Make(const Type& type, std::string name = {});
    // Makes an asset without calling OnCreate. The loader fills the fields, then calls Finish.
    static Asset& MakeUnfinished(const Type& type, std::string name);
    void Finish();
    // Copies the asset, with all fields that its class lists in DESCRIBE. Assets that these fields refer to are not
    // copied.
    template <class T> static T& Copy(const T& asset) { return static_cast<T&>(asset.CopyAsset()); }

    // From now on, every Ref to the asset is null. The memory is freed at the end of the frame.
    void Destroy();

    // In the order in which they were loaded or made.
    static std::vector<Ref<Asset>> All();
    static std::uint64_t CountOfMade(); // number of assets made so far; if it is unchanged, All() has no new assets

    const std::string& Name() const { return m_assetName; }
    void SetName(std::string name) { m_assetName = std::move(name); }
    const Type& GetType() const { return *DescribedType(); }
    std::string ToText() const; // name and class, such as "Saltmere (ZoneData)"

    // Called by the World at the end of each frame.
    static void FreeDestroyed();
    // Called by the destructor of World.
    static void DestroyAll();

protected:
    virtual void OnCreate() {} // called when all fields have their loaded or copied values
    virtual void OnDestroy() {}

private:
    Asset& CopyAsset() const;
    void Call(void (Asset::*hook)());

    std::string m_assetName;
    bool m_finished = false, m_leaving = false;

    DESCRIBE(Asset, void)
};

}
