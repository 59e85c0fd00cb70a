#pragma once
#include "content/Recipe.h"
#include "engine/assets/BundleFormat.h"
#include <deque>
#include <map>
#include <set>

namespace content {

struct PlannedBundle;

// An asset, part, template or scene on its way into a bundle.
struct Item {
    using Kind = BundleEntry::Kind;

    bool IsTree() const { return kind == Kind::Template || kind == Kind::Scene; }

    Kind kind = Kind::Asset;
    std::string name, className;
    std::string path; // as the bundle lists it
    Authored data;
    PlannedBundle* bundle = nullptr;
    bool listed = true;       // in the catalogue
    bool byComponent = false; // a template that callers load by a component's class
    bool faulty = false;      // it is left out
    std::set<const PlannedBundle*> needs;
};

// All that one build has made of the content so far, and all that is wrong with it.
struct Stock {
    // Adds the mistakes; with any, the item is faulty.
    void Blame(Item& item, std::span<const std::string> found);
    void Blame(Item& item, const Authored& place, std::string_view text);
    void LeaveOut(Item& item);
    void Note(std::span<const std::string> found) { mistakes.insert(found.begin(), found.end()); }
    // The sound ones, in stored order.
    std::vector<Item*> ItemsOf(const PlannedBundle& bundle);

    std::deque<Item> items;
    std::map<std::string, std::string> files;              // by their paths in the package
    std::map<std::string, std::set<std::string>> declared; // by list
    std::vector<Authored> mentioned;                       // by recipes
    std::set<std::string, std::less<>> failedNames;        // of sources with mistakes: referring to them is no new one
    std::set<std::string> mistakes;                        // a template's come again with each that builds on it
};

// With the bodies of the items in the given order.
std::string EncodeItems(std::string_view bundleName, std::span<Item* const> items, Places places);

}
