#pragma once
#include "core/systems/MonoSingleton.h"

// A thing that is loaded only when it is needed.
struct ContentItem {
    std::string m_referenceName; // by which it is asked for
    std::string m_bundleName;    // also that of its scene, if it is one

    DESCRIBE(ContentItem, void, m_referenceName, m_bundleName)
};

// All of a ContentManager that does not depend on its kind of items.
class ContentCatalogue : public Quovell::SingletonComponent {
public:
    using Names = std::vector<std::string>;
    // Both may be empty, and may come frames later: they hold their objects as a Ref.
    using OnReady = std::function<void(const Result<>&)>;
    using OnProgress = std::function<void(float share)>;

    static constexpr int CONTENT_INDEX_NOT_FOUND = -1;

    // Loads the bundles of these items. The answer comes once, with an error if one of them could not be loaded.
    virtual void RequestContent(const Names& referenceNames, OnReady onReady = {}, OnProgress onProgress = {});
    RoutineOf<Result<>> AwaitContent(Names referenceNames, OnProgress onProgress = {}); // the same, for routines
    virtual void UnloadContent();
    // A name without an item does not count.
    bool AssetBundlesLoaded(std::span<const std::string> referenceNames) const;

    // Of two items with one name the first counts. What is not there has empty names.
    virtual int Count() const = 0;
    int GetIndex(std::string_view referenceName) const;
    std::string_view GetReferenceName(int index) const { return Has(index) ? ItemAt(index).m_referenceName : none; }
    std::string_view GetBundleName(int index) const { return Has(index) ? ItemAt(index).m_bundleName : none; }
    std::string_view GetBundleName(std::string_view referenceName) const {
        return GetBundleName(GetIndex(referenceName));
    }
    Names GetContentReferenceNames() const;

protected:
    virtual const ContentItem& ItemAt(int index) const = 0;
    bool Has(int index) const { return index >= 0 && index < Count(); }

    static RoutineOf<Result<>> LoadBundles(Names bundles);
    static bool IsLoaded(std::string_view bundle);

private:
    static inline const std::string none;

    static Routine LoadAndTell(Names bundles, OnReady onReady, OnProgress onProgress);
};

// Knows the bundles of one kind of content by an authored list, loads them when asked and unloads them again. One of
// each kind lives in the game scene.
template <class T, class Item = ContentItem> class ContentManager : public MonoSingleton<T, ContentCatalogue> {
public:
    std::span<const Item> ContentList() const { return m_contentList; }
    int Count() const override { return int(m_contentList.size()); }

    // Both answer none if there is no such, also while there is no manager.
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

    std::vector<Item> m_contentList; // authored
};
