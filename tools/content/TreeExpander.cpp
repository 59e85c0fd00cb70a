/*
 * Replaces the short forms in templates and scenes by complete trees: `like` copies another
 * template's tree, `change` edits inherited objects, and the result is written back into the
 * item's data. Forest expands an item once and keeps its tree. For that it starts a TreeReader,
 * which asks Forest for the trees of the bases, so the two call each other down the chain. Bases
 * are copied from the kept trees and not from the items' data, so items can be expanded and
 * overwritten in any order.
 */
#include "content/TreeExpander.h"
#include "engine/io/Paths.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>

namespace content {
namespace {

constexpr std::string_view rectangleClass = "Rectangle";
constexpr std::string_view pictureShorthand = "Picture"; // an Image that lets touches through
constexpr std::string_view placementKeys[] = {"tag", "layer", "active", "position", "rotation", "scale"};

struct Node {
    std::string name;
    // Names that a `change` has replaced, oldest first. FindChild still accepts them in paths.
    std::vector<std::string> formerNames;
    Authored placement = Authored::Map({});
    // Each has the name of its class, and a list of maps of fields. Later maps overwrite earlier ones.
    std::vector<Authored> components;
    std::vector<Node> children;
};

// Replaces the map's item with the same name, or appends the new item.
void Overwrite(Authored& map, const Authored& item) {
    const auto same = std::ranges::find(map.items, item.name, &Authored::name);
    if (same == map.items.end()) map.items.push_back(item);
    else *same = item;
}

// "m_width" and "width" are the same field.
bool SameField(std::string_view a, std::string_view b) {
    return a.substr(a.starts_with("m_") ? 2 : 0) == b.substr(b.starts_with("m_") ? 2 : 0);
}

// `depth` is the number of levels between the object and the root of the file in which these fields are written.
void AddFields(Authored& component, const Authored& fields, int depth) {
    // The order of a rectangle's keys matters, so all of them stay in one map.
    if (component.name == rectangleClass && !component.items.empty()) {
        // A key that exists keeps its position, and a new one goes to the end.
        for (const Authored& item : fields.items) Overwrite(component.items.front(), item);
        return;
    }
    // Remove the values that the new fields replace. Otherwise the template would still load assets that it no longer
    // uses.
    for (const Authored& item : fields.items)
        for (Authored& earlier : component.items)
            std::erase_if(earlier.items,
                          [&](const Authored& old) { return !item.IsMap() && SameField(old.name, item.name); });
    // If a template sets `width: 10` and one that builds on it changes `m_width: 20`, the first
    // map ends up empty and the second holds 20. A new value that is a map removes nothing, so the
    // earlier value stays in front of it.
    component.items.push_back(Field(std::to_string(depth), fields));
}

Authored NewComponent(std::string_view className, const Authored& place) {
    return {.name = std::string(className), .form = Authored::Form::List, .where = place.where};
}

Authored ToAuthored(const Node& node) {
    // A scene's top node has no name, and its objects come out under `children`.
    Authored data = Authored::Map({Field("name", node.name)});
    const auto add = [&](std::string key, Authored value) {
        if (!value.items.empty()) data.items.push_back(Field(std::move(key), std::move(value)));
    };
    std::vector<Authored> formerNames, children;
    for (const std::string& name : node.formerNames) formerNames.push_back(Authored::Text(name));
    for (const Node& child : node.children) children.push_back(ToAuthored(child));
    add("formerNames", Authored::List(std::move(formerNames)));
    add("placement", node.placement);
    add("components", Authored::Map(node.components));
    add("children", Authored::List(std::move(children)));
    return data;
}

// All templates and scenes of the stock. Each is expanded once, when it is first needed.
class Forest {
public:
    explicit Forest(Stock& stock);

    const Node* Expanded(Item& item); // null if the item has mistakes
    bool IsExpanding(const Item& item) const { return std::ranges::count(m_expanding, &item); }
    Item* FindTemplate(const Authored& like, Loader& loader) const;

private:
    Stock& m_stock;
    // The keys are views of the items' names, so the items must stay in place while the forest
    // exists.
    std::multimap<std::string_view, Item*> m_templates; // by name
    // A std::map doesn't move its entries when others are added, so the pointers that Expanded
    // returns stay valid.
    std::map<const Item*, Node> m_expanded;
    // The chain of items now being read, innermost last. A base found in it would need itself.
    std::vector<const Item*> m_expanding;
};

// Reads the written form of one template or scene.
class TreeReader : public Loader {
public:
    explicit TreeReader(Forest& forest) : m_forest(forest) {}

    Node ReadTemplate(Item& item);
    Node ReadScene(const Authored& data);
    bool LacksABase() const { return m_lacksABase; }

private:
    Node ReadObject(const Authored& data, int depth);
    void Inherit(Node& node, const Authored& like);
    bool ApplyKey(Node& node, const Authored& item, int depth);
    void UnknownKey(const Authored& item, std::vector<std::string_view> known);
    void AddComponents(Node& node, const Authored& list, int depth);
    void AddChildren(Node& node, const Authored& list, int depth);
    void Change(Node& root, const Authored& change, int depth);
    void ChangeComponent(Node& node, const Authored& item, int depth);
    Node* FindChild(Node& parent, std::string_view name, const Authored& place);
    bool ExpectMap(const Authored& data);
    bool ExpectList(const Authored& data);

    Forest& m_forest;
    // Holds for the whole item: once one `like` has failed, further `change` keys are skipped,
    // since their paths could lead nowhere and cause needless mistakes.
    bool m_lacksABase = false;
};

bool TreeReader::ExpectMap(const Authored& data) {
    if (!data.IsMap() && !data.IsEmpty()) Mistake(data, "write a map: { key: value }");
    return data.IsMap() || data.IsEmpty();
}

// An empty value that isn't a list is no mistake, but gives false because there is nothing to go
// through.
bool TreeReader::ExpectList(const Authored& data) {
    if (!data.IsList() && !data.IsEmpty()) Mistake(data, "write a list, with - before each entry");
    return data.IsList();
}

Node TreeReader::ReadTemplate(Item& item) {
    // A copy, because `byComponent` must be removed before ReadObject, which would report it as
    // unknown.
    Authored data = item.data;
    if (const Authored* byComponent = data.Find("byComponent")) Load(item.byComponent, *byComponent);
    if (const Authored* name = data.Find("name"); name && name->text != item.name)
        Mistake(*name, fmt::format("a template is named like its file: \"{}\"", item.name));
    std::erase_if(data.items, [](const Authored& key) { return key.name == "byComponent"; });
    Node root = ReadObject(data, 0);
    // Replaces the name that a `like` may have brought along.
    root.name = item.name;
    return root;
}

Node TreeReader::ReadScene(const Authored& data) {
    Node top;
    for (const Authored& item : data.items) {
        if (item.name == "objects") AddChildren(top, item, 0);
        else Mistake(item, "a scene has only the key objects");
    }
    return top;
}

Node TreeReader::ReadObject(const Authored& data, int depth) {
    Node node;
    if (!ExpectMap(data)) return node;
    // The order matters. The base comes first because it replaces the whole node, then the name,
    // then the changes, and last the object's own keys. So a change can't reach children that the
    // same object adds.
    if (const Authored* like = data.Find("like")) Inherit(node, *like);
    if (const Authored* name = data.Find("name")) Load(node.name, *name);
    if (const Authored* changes = data.Find("change"); changes && !m_lacksABase && ExpectMap(*changes))
        for (const Authored& change : changes->items) Change(node, change, depth);
    for (const Authored& item : data.items) {
        if (item.name == "like" || item.name == "name" || item.name == "change" || ApplyKey(node, item, depth))
            continue;
        std::vector<std::string_view> known{"like", "change"};
        // A misspelt recipe key, such as `mehs`, makes a file pass as a template and ends up here,
        // so the top keys of other files are known too. Recipe keys with a dot are file extensions
        // and can't stand in a file.
        if (depth == 0) {
            known.insert(known.end(), {"objects", "assets", "byComponent"});
            for (const std::string_view key : Recipe::Keys())
                if (!key.starts_with('.')) known.push_back(key);
        }
        UnknownKey(item, std::move(known));
    }
    return node;
}

void TreeReader::Inherit(Node& node, const Authored& like) {
    Item* base = m_forest.FindTemplate(like, *this);
    // If A builds on B and B on A, and A is expanded first, the mistake is reported in B.
    if (base && m_forest.IsExpanding(*base)) Mistake(like, fmt::format("\"{}\" builds on itself", like.text));
    else if (const Node* expanded = base ? m_forest.Expanded(*base) : nullptr) return void(node = *expanded);
    // Also reached without a mistake of this item, when the base is itself faulty.
    m_lacksABase = true;
}

// Applies a key that both an object and a `change` can have. Returns false for any other key.
bool TreeReader::ApplyKey(Node& node, const Authored& item, int depth) {
    if (std::ranges::count(placementKeys, item.name)) Overwrite(node.placement, item);
    else if (item.name == "components") AddComponents(node, item, depth);
    else if (item.name == "children") AddChildren(node, item, depth);
    else if (item.name != "rect") return false;
    else if (ExpectMap(item)) {
        // `rect` edits the object's first Rectangle. If there is none, it puts one before all
        // other components.
        auto rectangle = std::ranges::find(node.components, rectangleClass, &Authored::name);
        if (rectangle == node.components.end())
            rectangle = node.components.insert(node.components.begin(), NewComponent(rectangleClass, item));
        AddFields(*rectangle, item, depth);
    }
    return true;
}

void TreeReader::UnknownKey(const Authored& item, std::vector<std::string_view> known) {
    known.insert(known.end(), {"name", "rect", "components", "children"});
    known.insert(known.end(), std::begin(placementKeys), std::end(placementKeys));
    Unknown(At(item.where), "key", item.name, known);
}

void TreeReader::AddComponents(Node& node, const Authored& list, int depth) {
    if (!ExpectList(list)) return;
    for (const Authored& entry : list.items) {
        const bool hasFields = entry.IsMap() && entry.items.size() == 1;
        if (!hasFields && (!entry.IsText() || entry.IsEmpty())) {
            Mistake(entry, "a component is ClassName, or ClassName: { fields }");
            continue;
        }
        // A bare class name becomes a field without a value, so both forms continue alike.
        const Authored fields = hasFields ? entry.items[0] : Field(entry.text, At(entry.where));
        if (!ExpectMap(fields)) continue;
        const bool isPicture = fields.name == pictureShorthand;
        Authored& component = node.components.emplace_back(NewComponent(isPicture ? "Image" : fields.name, fields));
        // Added first, so that a `takesTouches` among the written fields replaces it. The
        // component is now an Image, and a `change` must call it that.
        if (isPicture) AddFields(component, Authored::Map({Field("takesTouches", "false")}), depth);
        AddFields(component, fields, depth);
    }
}

void TreeReader::AddChildren(Node& node, const Authored& list, int depth) {
    if (!ExpectList(list)) return;
    for (const Authored& entry : list.items) {
        node.children.push_back(ReadObject(entry, depth + 1));
        // With `like`, the object keeps the name of its base unless it gives its own.
        if (entry.IsMap() && !entry.Find("name") && !entry.Find("like")) Mistake(entry, "this object needs a name");
    }
}

void TreeReader::Change(Node& root, const Authored& change, int depth) {
    if (!change.name.starts_with("./")) return Mistake(change, "a change names its object by ./ and a path");
    Node* node = &root;
    // From depth 0, "./panel/icon" takes two steps, and its fields get depth 2. A plain "./" takes
    // none and changes the root itself.
    for (const std::string& step : Split(change.name.substr(2), '/', EmptyParts::Drop)) {
        if (!(node = FindChild(*node, step, change))) return;
        ++depth;
    }
    if (!ExpectMap(change)) return;
    // These keys add to the node's own lists, not to the list that holds the node, so the pointer
    // stays valid.
    for (const Authored& item : change.items) {
        if (item.name == "name") node->formerNames.push_back(std::exchange(node->name, item.text));
        else if (!ApplyKey(*node, item, depth)) ChangeComponent(*node, item, depth);
    }
}

void TreeReader::ChangeComponent(Node& node, const Authored& item, int depth) {
    const std::size_t sign = item.name.find('#');
    // "Image#2" means the second Image: the number drops to 1 at the first and to 0 at the second.
    // Without a sign, the first is meant. An unreadable number becomes 0, drops below 0 at the
    // first match and never fits.
    int number = sign == item.name.npos ? 1 : ParseNumber<int>(item.name.substr(sign + 1)).value_or(0);
    std::vector<std::string_view> known;
    for (Authored& component : node.components) {
        known.push_back(component.name);
        if (component.name != item.name.substr(0, sign) || --number != 0) continue;
        if (ExpectMap(item)) AddFields(component, item, depth);
        return;
    }
    // Without a capital it can't be a class name, so it is reported as an unknown key.
    if (item.name.empty() || !IsUpper(item.name.front())) return UnknownKey(item, std::move(known));
    Unknown(At(item.where), "inherited component", item.name, known);
}

Node* TreeReader::FindChild(Node& parent, std::string_view name, const Authored& place) {
    const auto isNamed = [&](const Node& child) { return child.name == name; };
    const auto wasNamed = [&](const Node& child) { return std::ranges::count(child.formerNames, name) > 0; };
    if (const auto count = std::ranges::count_if(parent.children, isNamed); count > 1)
        return Mistake(place, fmt::format("this path fits {} objects; give them names of their own", count)), nullptr;
    auto child = std::ranges::find_if(parent.children, isNamed);
    // Former names count only if no current name fits, so an object that has taken over an old
    // name is found first.
    if (child == parent.children.end()) child = std::ranges::find_if(parent.children, wasNamed);
    if (child != parent.children.end()) return &*child;

    std::vector<std::string_view> known;
    for (const Node& other : parent.children) known.push_back(other.name);
    Unknown(place, "inherited object", name, known);
    return nullptr;
}

Forest::Forest(Stock& stock) : m_stock(stock) {
    for (Item& item : stock.items)
        if (item.kind == Item::Kind::Template) m_templates.emplace(item.name, &item);
}

const Node* Forest::Expanded(Item& item) {
    if (!m_expanded.contains(&item)) {
        TreeReader reader(*this);
        m_expanding.push_back(&item);
        Node root = item.kind == Item::Kind::Scene ? reader.ReadScene(item.data) : reader.ReadTemplate(item);
        m_expanding.pop_back();
        // Kept even after mistakes, so that the item isn't read and blamed a second time.
        m_expanded.emplace(&item, std::move(root));
        m_stock.Blame(item, reader.Mistakes());
        // A faulty base may leave this reader without any mistakes, so this case is passed on
        // separately.
        if (reader.LacksABase()) m_stock.LeaveOut(item);
    }
    return item.faulty ? nullptr : &m_expanded.at(&item);
}

Item* Forest::FindTemplate(const Authored& like, Loader& loader) const {
    const std::string_view name = Paths::FileName(like.text);
    // Paths in the stock are in lower case, but names keep theirs. "ui/Button" needs the exact
    // name "Button" and a folder that ends with "ui". If the folder is empty, the first template
    // of that name in the stock is taken.
    const std::string folder = ToLower(Paths::Folder(like.text));
    const auto [first, last] = m_templates.equal_range(name);
    for (auto named = first; named != last; ++named)
        if (Paths::Folder(named->second->path).ends_with(folder)) return named->second;

    // A template that lies elsewhere is reported with its folder. For a failed source nothing is
    // reported here, as its own mistake has been noted.
    if (first != last) {
        loader.Mistake(like, fmt::format("\"{}\" lies in \"{}\"", name, Paths::Folder(first->second->path)));
    } else if (!m_stock.failedNames.contains(name)) {
        std::vector<std::string_view> known;
        for (const auto& named : m_templates) known.push_back(named.first);
        loader.Unknown(like, "template", name, known);
    }
    return nullptr;
}

}

void ExpandTrees(Stock& stock) {
    Forest forest(stock);
    for (Item& item : stock.items) {
        const Node* root = item.IsTree() ? forest.Expanded(item) : nullptr;
        if (!root) continue;
        // ToAuthored makes data without a place, so the old place is saved and put back.
        std::string where = std::move(item.data.where);
        item.data = ToAuthored(*root);
        item.data.where = std::move(where);
    }
}

}
