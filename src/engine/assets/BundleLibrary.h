#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/base/Loader.h"
#include <memory>

namespace engine {

// An entry and the bundle that has it. Not to be kept beyond the life of the bundle.
struct BundledEntry {
    AssetBundle* bundle = nullptr;
    const BundleEntry* entry = nullptr;
};

// Lets the content builder watch how entries are loaded. While there is one, mistakes go to it and not into the log.
class LoadObserver {
public:
    virtual void OnReference(BundledEntry from, BundledEntry to, const Authored& reference) = 0;
    virtual void OnUnknownName(const Authored& reference, Loader& loader) = 0;
    virtual void OnMention(BundledEntry in, std::string_view list, const Authored& mention) = 0;
    // An asset or component, with each map of fields that it was given.
    virtual void OnFilled(BundledEntry in, Tracked& subject, std::span<const Authored> written) = 0;
    virtual void OnMistakes(BundledEntry in, std::span<const std::string> mistakes) = 0;

protected:
    ~LoadObserver() = default;
};

// Owns the loaded bundles and finds names in them. One for the world: Shared<BundleLibrary>().
class BundleLibrary {
public:
    Result<Ref<AssetBundle>> Add(std::string bytes, AssetBundle::Origin origin);
    // Hands the bundle over once its last user has let go.
    std::unique_ptr<AssetBundle> Release(AssetBundle& bundle);

    // All that a reference may mean, the likeliest first: what lies at the path of the entry that holds it, then in
    // its bundle, then in the others in load order. Downloaded bundles are seen from inside only.
    std::vector<BundledEntry> Candidates(std::string_view reference, BundledEntry from = {}) const;
    std::optional<BundledEntry> FindScene(std::string_view name) const;

    LoadObserver* observer = nullptr;
    int loadDepth = 0; // how many entries are waiting for one that they refer to

private:
    std::vector<std::unique_ptr<AssetBundle>> m_bundles;
};

}
