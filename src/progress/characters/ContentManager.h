#pragma once
#include "core/systems/MonoSingleton.h"

// An item of content whose bundle is loaded only when it is needed.
struct ContentItem {
    std::string m_referenceName; // id of the item, such as "Zolt" for a character
    std::string m_bundleName;    // also the scene's name, if the bundle holds a scene

    DESCRIBE(ContentItem, void, m_referenceName, m_bundleName)
};

// The part of ContentManager that doesn't depend on the type of the items.
class ContentCatalogue : public Quovell::SingletonComponent {
public:
    using Names = std::vector<std::string>;
    // Called once the bundles are loaded or have failed to load. That may be frames later, so capture objects as a Ref.
    using OnReady = std::function<void(const Result<>&)>;
    using OnProgress = std::function<void(float share)>;

    static constexpr int CONTENT_INDEX_NOT_FOUND = -1;

    // Loads the bundles of the items in `referenceNames`, then calls `onReady` once. One failure makes the result an
    // error.
    virtual void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {});
    // Like RequestContent, but a routine can wait for the result with co_await.
    RoutineOf<Result<>> AwaitContent(Names referenceNames, OnProgress onProgress = {});
    virtual void UnloadContent();
    // True if the bundles of all items in `referenceNames` are loaded. Ignores unknown names.
    bool AssetBundlesLoaded(std::span<const std::string> referenceNames) const;

    virtual int Count() const = 0;
    // Returns the first item with this name, or CONTENT_INDEX_NOT_FOUND.
    int GetIndex(std::string_view referenceName) const;
    std::string_view GetReferenceName(int index) const { return Has(index) ? ItemAt(index).m_referenceName : none; }
    std::string_view GetBundleName(int index) const { return Has(index) ? ItemAt(index).m_bundleName : none; }
    std::string_view GetBundleName(std::string_view referenceName) const {
        return GetBundleName(GetIndex(referenceName));
    }
    // Replaces the content of `names` by the names of all items. Returns false if there are no items.
    bool TryGetContentReferenceNames(Names& names) const;

protected:
    virtual const ContentItem& ItemAt(int index) const = 0;
    bool Has(int index) const { return index >= 0 && index < Count(); }

    static RoutineOf<Result<>> LoadBundles(Names bundles);
    static bool IsLoaded(std::string_view bundle);

private:
    static inline const std::string none;

    static Routine LoadAndTell(Names bundles, OnReady onReady, OnProgress onProgress);
};

// Loads and unloads the bundles of one kind of content, such as characters. Each kind has its own ContentManager in the
// game scene.
template <class T, class Item = ContentItem> class ContentManager : public MonoSingleton<T, ContentCatalogue> {
public:
    std::span<const Item> ContentList() const { return m_contentList; }
    int Count() const override { return int(m_contentList.size()); }

    // Returns null if no item has this name, or if the ContentManager doesn't exist.
    static const Item* GetContentItem(std::string_view referenceName) {
        return FindItem([&](const Item& item) { return item.m_referenceName == referenceName; });
    }
    template <class Condition> static const Item* FindItem(const Condition& fits) {
        if (T::IsNull()) return nullptr;
        const std::span<const Item> items = T::Instance()->ContentList();
        const auto found = std::ranges::find_if(items, fits);
        return found == items.end() ? nullptr : &*found;
    }

protected:
    const ContentItem& ItemAt(int index) const override { return m_contentList[index]; }

    std::vector<Item> m_contentList;
};
