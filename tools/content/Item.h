#pragma once
#include "content/Recipe.h"
#include "engine/assets/BundleFormat.h"
#include <deque>
#include <map>
#include <set>

namespace content {

struct PlannedBundle;

// An asset, part, template or scene that will be packed into a bundle.
struct Item {
    using Kind = BundleEntry::Kind;

    bool IsTree() const { return kind == Kind::Template || kind == Kind::Scene; }

    Kind kind = Kind::Asset;
    std::string name, className;
    std::string path; // within the bundle
    Authored data;
    PlannedBundle* bundle = nullptr;
    bool listed = true;       // appears in the catalogue
    bool byComponent = false; // for a template: code that loads it gets the component for which it asks, not the object
    bool faulty = false;      // has mistakes, so it is left out of the package
    std::set<const PlannedBundle*> needs;
};

// The state of one build: all items and files that it has made so far, and all mistakes that it has found.
struct Stock {
    // Adds the mistakes in `found` to the list of all mistakes. If there are any, leaves the item out of the package.
    void Blame(Item& item, std::span<const std::string> found);
    void Blame(Item& item, const Authored& place, std::string_view text);
    void LeaveOut(Item& item);
    void Note(std::span<const std::string> found) { mistakes.insert(found.begin(), found.end()); }
    // Returns the bundle's items without mistakes, in the order in which they are stored.
    std::vector<Item*> ItemsOf(const PlannedBundle& bundle);

    std::deque<Item> items;
    std::map<std::string, std::string> files; // contents, by path in the package
    // The names that content may use. The map's key is the kind of name, such as "text id".
    std::map<std::string, std::set<std::string>> declared;
    // Names that recipes use. Inspect() checks that they exist.
    std::vector<Authored> mentioned;
    // Names of sources with mistakes. A reference to one of them is not reported as another mistake.
    std::set<std::string, std::less<>> failedNames;
    // A set, because each template that is based on a faulty template reports the same mistakes again.
    std::set<std::string> mistakes;
};

// Encodes a bundle that holds these items, in this order.
std::string EncodeItems(std::string_view bundleName, std::span<Item* const> items, Places places);

}
