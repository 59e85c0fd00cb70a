/*
 * Collects mistakes and keeps faulty items out of the bundles: Blame() marks an item, and
 * ItemsOf(), which selects the items for EncodeItems(), skips it.
 */
#include "content/Item.h"
#include <algorithm>

namespace content {

void Stock::Blame(Item& item, std::span<const std::string> found) {
    Note(found);
    if (!found.empty()) LeaveOut(item);
}

void Stock::LeaveOut(Item& item) {
    item.faulty = true;
    failedNames.insert(item.name);
}

void Stock::Blame(Item& item, const Authored& place, std::string_view text) {
    Loader loader;
    loader.Mistake(At(place.where), text);
    Blame(item, loader.Mistakes());
}

std::vector<Item*> Stock::ItemsOf(const PlannedBundle& bundle) {
    std::vector<Item*> found;
    for (Item& item : items)
        if (item.bundle == &bundle && !item.faulty) found.push_back(&item);
    // Sorts by path and puts a part after the other items with the same path, since false comes
    // before true.
    std::ranges::stable_sort(found, {}, [](const Item* item) {
        return std::pair(std::string_view(item->path), item->kind == Item::Kind::Part);
    });
    return found;
}

std::string EncodeItems(std::string_view bundleName, std::span<Item* const> items, Places places) {
    // A deque doesn't move its strings when it grows, so the entries can refer to them until
    // EncodeBundle() is done.
    std::deque<std::string> bodies;
    BundleContents contents{bundleName};
    for (const Item* item : items) {
        const std::string& body = bodies.emplace_back(EncodeAuthored(item->data, places));
        contents.entries.push_back({item->kind, item->path, item->name, item->className, body});
    }
    return EncodeBundle(contents);
}

}
