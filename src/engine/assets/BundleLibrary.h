#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/base/Loader.h"
#include <memory>

namespace engine {

// An entry together with its bundle. Valid only as long as the bundle is loaded.
struct BundledEntry {
    AssetBundle* bundle = nullptr;
    const BundleEntry* entry = nullptr;
};

// Informs the content builder about everything that is loaded. While an observer is set, mistakes in the content are
// reported to the observer and not logged.
class LoadObserver {
public:
    virtual void OnReference(BundledEntry from, BundledEntry to, const Authored& reference) = 0;
    virtual void OnUnknownName(const Authored& reference, Loader& loader) = 0;
    // Called for each text that must be a name from the list called `list`, see Loader::Mention().
    virtual void OnMention(BundledEntry in, std::string_view list, const Authored& mention) = 0;
    // Called after an asset or component (`subject`) has been loaded. `written` is the data in the content files from
    // which the subject's fields were loaded.
    virtual void OnFilled(BundledEntry in, Tracked& subject, std::span<const Authored> written) = 0;
    virtual void OnMistakes(BundledEntry in, std::span<const std::string> mistakes) = 0;

protected:
    ~LoadObserver() = default;
};

// Owns all loaded bundles, and finds their entries by name. Access it with Shared<BundleLibrary>().
class BundleLibrary {
public:
    Result<Ref<AssetBundle>> Add(std::string bytes, AssetBundle::Origin origin);
    // Undoes one Add(). If the bundle has no other user, removes it from the library and hands it over to the caller.
    // If it has other users, returns null.
    std::unique_ptr<AssetBundle> Release(AssetBundle& bundle);

    // Returns all assets and templates that a reference can mean. For example, "Icons/Ring" means everything named
    // "Ring" in a folder or atlas "Icons". Results from the bundle of `from` come first.
    std::vector<BundledEntry> Candidates(std::string_view reference, BundledEntry from = {}) const;
    std::optional<BundledEntry> FindScene(std::string_view name) const;

    LoadObserver* observer = nullptr;
    int loadDepth = 0; // number of entries being loaded now; loading an entry also loads the entries that it refers to

private:
    std::vector<std::unique_ptr<AssetBundle>> m_bundles;
};

}
