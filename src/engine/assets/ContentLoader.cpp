/*
 * Builds an asset, a template or a scene from the decoded body of one bundle entry. For templates
 * and scenes it works in two passes: Build() makes the whole tree of objects with empty
 * components, then FillComponents() loads their fields, so that a path in a field can lead to any
 * object of the tree. References go through LoadReference(), which either follows a path or loads
 * another entry through the library, nested inside this load. Problems are collected as mistakes
 * along the way and reported when the loader is destroyed. For downloaded bundles, the May
 * functions also restrict what the content can use.
 */
#include "engine/assets/ContentLoader.h"
#include "engine/base/Log.h"
#include "engine/scene/WorldSettings.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace engine {
namespace {

// The longest chain of assets that refer to each other. They are loaded in nested calls, so an endless chain in a
// downloaded bundle would overflow the stack.
constexpr int longestChain = 200;

// Receives the "placement" data of an object before Place() applies it. The initial values mean an
// active object without offset, turn or scaling.
struct Placement {
    std::string tag, layer;
    bool active = true;
    Vector3 position{0}, scale{1};
    Quaternion rotation{1, 0, 0, 0};
    DESCRIBE(Placement, void, tag, layer, active, position, rotation, scale)
};

// Returns a shared empty value for a missing key, so callers can read its text or loop over its
// items without a check.
const Authored& Under(const Authored& map, std::string_view key) {
    static const Authored nothing;
    const Authored* found = map.Find(key);
    return found ? *found : nothing;
}

// Splits "./Panel#2" into "./Panel" and 2.
std::pair<std::string_view, int> SplitNumber(std::string_view reference) {
    // Searches from the end, so "A#b#2" becomes "A#b" and 2. If no number of at least 1 follows
    // the sign, as in "Panel#0" or "Panel#x", the whole text stays the name and the number is 0.
    const std::size_t sign = reference.rfind('#');
    const std::optional<int> number =
        sign == reference.npos ? std::nullopt : ParseNumber<int>(reference.substr(sign + 1));
    if (!number || *number < 1) return {reference, 0};
    return {reference.substr(0, sign), *number};
}

// Returns null when the levels lead past the root: one level above a root object is null, which
// FollowPath() takes as the scene itself.
Ref<Object> Above(Ref<Object> object, int levels) {
    for (; object && levels > 0; --levels) object = object->Parent();
    return object;
}

}

// Number 0 tries the target itself before its components; any other number means a component. With
// number 2, the first fitting component lowers it to 1 and the second to 0, which ends the search.
// Each fitting component is written to the reference on the way, so if too few fit, the reference
// must be cleared again at the end.
bool PointAt(void* reference, const Shape& shape, Ref<Tracked> target, int number) {
    if (!target) return false;
    if (number == 0 && shape.setTarget(reference, target.Get())) return true;
    if (const Ref<Object> object = target.As<Object>())
        for (Component* component : object->Components())
            if (shape.setTarget(reference, component) && --number <= 0) return true;
    shape.setTarget(reference, nullptr);
    return false;
}

const Type* FindMakeable(std::string_view name, const Type& base) {
    const Type* type = Type::Find(name);
    return type && type->make && type->IsA(base) ? type : nullptr;
}

ContentLoader::ContentLoader(BundledEntry source)
    : m_library(Shared<BundleLibrary>()), m_source(source), m_data(DecodeBody(source.entry->body)) {
    // Counts this loader for as long as it lives. Nested loads add up, and PointAtAsset() compares
    // the sum with longestChain.
    ++m_library.loadDepth;
}

ContentLoader::~ContentLoader() {
    --m_library.loadDepth;
    if (Mistakes().empty()) return;
    // Without an observer, mistakes are logged only if the bundle has no noted misuse. Misuse
    // reaches the caller as the error of Downloads::Open().
    if (m_library.observer) m_library.observer->OnMistakes(m_source, Mistakes());
    else if (m_source.bundle->Misuse().empty())
        LogError("\"{}\" in bundle \"{}\": {}", m_source.entry->name, m_source.bundle->Name(), Outcome().error());
}

// Leaves the slot as it was if the class can't be used. No holder is set here, so paths that begin
// with ./ are mistakes in an asset. Finish() must come last, when the fields are loaded.
void ContentLoader::LoadAsset(Ref<Tracked>& slot) {
    const Type* type = FindClass(m_source.entry->className, Asset::s_type, m_data);
    if (!type) return;
    Asset& asset = Asset::MakeUnfinished(*type, std::string(m_source.entry->name));
    slot = asset;
    Fill(asset, {&m_data, 1});
    asset.Finish();
}

void ContentLoader::LoadTemplate(Ref<Tracked>& slot) {
    Object& root = Object::MakeTemplate(std::string(m_source.entry->name));
    // Set before the fields are loaded, for the same reason as in LoadAsset().
    slot = root;
    Build(root, m_data);
    FillComponents();
}

// The scene must be set first, because paths above the root objects are searched in it. All roots
// are built before any component is filled, so a component can refer to an object under a later
// root.
void ContentLoader::LoadScene(Scene& scene) {
    m_scene = scene;
    for (const Authored& root : Under(m_data, "children").items) Build(scene.MakeRoot(Under(root, "name").text), root);
    FillComponents();
}

const Type* ContentLoader::FindClass(std::string_view name, const Type& base, const Authored& place) {
    // If the class exists but is forbidden, MayUse() has already reported it, so it must not be
    // reported again as unknown.
    if (const Type* type = FindMakeable(name, base)) return MayUse(*type, place) ? type : nullptr;
    // An unknown class in a download counts as misuse, which makes Downloads::Open() reject the
    // bundle instead of opening it incompletely.
    if (m_source.bundle->IsDownloaded()) m_source.bundle->NoteMisuse(std::string(name));
    std::vector<std::string_view> known;
    for (const Type* type : Type::All())
        if (type->make && type->IsA(base)) known.push_back(type->ShortName());
    Unknown(place, &base == &Asset::s_type ? "asset class" : "component class", name, known);
    return nullptr;
}

// Places the object before it makes the children, because a child without a layer of its own takes
// the layer that its parent has by then. The lists filled here keep pointers and text views into
// m_data, so they are valid only as long as this loader.
void ContentLoader::Build(Object& object, const Authored& data) {
    if (m_source.bundle->IsDownloaded()) object.MarkDownloaded();
    Place(object, Under(data, "placement"));
    for (const Authored& name : Under(data, "formerNames").items) m_formerNames.emplace_back(object, name.text);
    for (const Authored& written : Under(data, "components").items)
        if (const Type* type = FindClass(written.name, Component::s_type, written))
            m_unfilled.push_back({object.Add(*type), &written});
    for (const Authored& child : Under(data, "children").items)
        Build(Object::Make(Under(child, "name").text, object), child);
}

void ContentLoader::Place(Object& object, const Authored& data) {
    Placement placement;
    Load(placement, data);
    const WorldSettings& settings = Shared<WorldSettings>();
    if (!placement.tag.empty() && !settings.HasTag(placement.tag)) {
        const std::vector<std::string_view> known(settings.tags.begin(), settings.tags.end());
        Unknown(Under(data, "tag"), "tag", placement.tag, known);
    }
    const int inherited = object.Parent() ? object.Parent()->Layer() : 0;
    // Under a parent in layer 5, an object that names no layer gets 5, and a root gets 0. A
    // negative result stands for an undeclared layer, which is reported below and replaced by 0.
    const int layer = placement.layer.empty() ? inherited : settings.FindLayer(placement.layer);
    if (layer < 0) {
        std::vector<std::string_view> known;
        for (const WorldSettings::Layer& declared : settings.layers) known.push_back(declared.name);
        Unknown(Under(data, "layer"), "layer", placement.layer, known);
    }
    object.SetTag(std::move(placement.tag));
    object.SetLayer(std::max(layer, 0));
    object.SetActive(placement.active);
    object.SetLocalPosition(placement.position);
    object.SetLocalRotation(placement.rotation);
    object.SetLocalScale(placement.scale);
}

// Sets m_holder for each component, since paths and access checks depend on the object that is
// being filled.
void ContentLoader::FillComponents() {
    for (const auto& [component, written] : m_unfilled) {
        m_holder = component->GetObject();
        Fill(*component, written->items);
    }
    // A separate loop, so that no component is notified before the fields of all the others have
    // been loaded.
    for (const Unfilled& filled : m_unfilled) filled.component->NoteLoaded();
}

// Each element of `written` is a group of fields, and its name tells how many levels above the
// holder the paths begin. A name that is not a number counts as 0.
void ContentLoader::Fill(Tracked& subject, std::span<const Authored> written) {
    for (const Authored& fields : written) {
        // In content such as { 1: { lock: ./Lock } }, the key 1 makes the path ./Lock begin one level above the object.
        m_pathRoot = Above(m_holder, ParseNumber<int>(fields.name).value_or(0));
        // An exception ends only this group. It becomes a mistake, and the next groups are still
        // loaded.
        try {
            LoadFields(subject, fields);
        } catch (const std::exception& error) {
            Mistake(fields, error.what());
        }
    }
    if (m_library.observer) m_library.observer->OnFilled(m_source, subject, written);
}

void ContentLoader::Mention(std::string_view list, const Authored& data) {
    if (m_library.observer) m_library.observer->OnMention(m_source, list, data);
}

// Refuse() reports the problem and returns false, so it stands last and runs only if nothing
// before it has allowed the use. MayCall() works the same way.
bool ContentLoader::MayUse(const Type& type, const Authored& data) {
    return !m_source.bundle->IsDownloaded() || type.IsDownloadable() || Refuse(data, type.name);
}

bool ContentLoader::MayCall(std::string_view operation, const Authored& data) {
    // The target's class is not known here, so it is enough that some class offers the operation.
    // MayReach() checks the actual target.
    const auto offers = [&](const Type* type) { return type->Offers(operation); };
    return !m_source.bundle->IsDownloaded() || std::ranges::any_of(Type::All(), offers) || Refuse(data, operation);
}

// Returns whether the content may use the field or function `member` of `target`. Content from a downloaded bundle may
// use only objects of its own tree, and only functions with the macro DOWNLOADABLE.
bool ContentLoader::MayReach(Tracked& target, std::string_view member, const Authored& data) {
    if (!m_source.bundle->IsDownloaded()) return true;
    const auto* component = dynamic_cast<const Component*>(&target);
    // Stays null for a target that is neither a component nor an object, such as an asset, and the
    // target is then refused.
    Object* object = component ? &component->GetObject() : dynamic_cast<Object*>(&target);
    const BoundMember bound = FindMember(target, member);
    // A member that doesn't exist counts as offered, so it is not refused for its name alone.
    const bool isOffered = !bound || bound.member->IsField() || target.DescribedType()->Offers(bound.member->name);
    // Both must have the same root object. An asset has no holder, so a downloaded asset can reach
    // no members at all.
    if (isOffered && object && m_holder && &object->Root() == &m_holder->Root()) return true;
    return Refuse(data, fmt::format("{}.{}", target.DescribedType()->name, member));
}

// Returns whether the content may refer to `target`. Content from a downloaded bundle may refer to an object template
// only if all component classes in the template have the macro DOWNLOADABLE.
bool ContentLoader::MayCopy(Ref<Tracked> target, const Authored& data) {
    const Ref<Object> root = target.As<Object>();
    const auto mayUse = [&](const Component* component) { return MayUse(component->GetType(), data); };
    // Targets other than objects pass, because FindClass() checks an asset's class when the asset
    // is loaded. Inactive objects are included, since a copy could activate them later.
    return !root || !m_source.bundle->IsDownloaded() || root->Walk(Include::Inactive, [&](const Object& object) {
        return std::ranges::all_of(object.Components(), mayUse);
    });
}

// Records the problem twice: as a mistake for the report, and as misuse of the bundle, for which
// Downloads::Open() rejects it.
bool ContentLoader::Refuse(const Authored& data, std::string_view what) {
    Mistake(data, fmt::format("a downloaded bundle may not use {}: see DOWNLOADABLE", what));
    m_source.bundle->NoteMisuse(std::string(what));
    return false;
}

void ContentLoader::LoadReference(void* field, const Shape& shape, const Authored& data) {
    // Cleared first, so that each early return below leaves a null reference and not an old
    // target.
    shape.setTarget(field, nullptr);
    if (data.IsEmpty()) return;
    if (!data.IsText()) return Mistake(data, "a reference is the name of an asset, or ./ and a path");
    // For "./Panel#2" the target is "./Panel" and the number 2; FollowPath() then gets "Panel".
    const auto [target, number] = SplitNumber(data.text);
    if (!target.starts_with("./")) return PointAtAsset(field, shape, data, target, number);

    const Ref<Object> object = FollowPath(target.substr(2), data);
    // If the object is null, FollowPath() has already reported why, so only a missing component is
    // reported here.
    if (object && !PointAt(field, shape, object, number))
        Mistake(data, fmt::format("there is no {} at \"{}\"", DottedName(shape.targetName), data.text));
}

void ContentLoader::PointAtAsset(void* field, const Shape& shape, const Authored& data, std::string_view name,
                                 int number) {
    // The depth includes this loader: at 200 the reference is still followed, at 201 it is refused
    // and stays null.
    if (m_library.loadDepth > longestChain)
        return Mistake(data, fmt::format("more than {} assets refer to each other in a row", longestChain));
    const std::vector<BundledEntry> candidates = m_library.Candidates(name, m_source);
    for (const BundledEntry& candidate : candidates) {
        const Ref<Tracked> target = candidate.bundle->Load(*candidate.entry);
        if (!target || !MayCopy(target, data)) return; // Load() or MayCopy() has already reported the error
        // Several entries can share a name, for example a picture and a template. One that doesn't
        // fit the field's class is passed over, and the next is tried.
        if (!PointAt(field, shape, target, number)) continue;
        if (m_library.observer) m_library.observer->OnReference(m_source, candidate, data);
        return;
    }
    // An entry of the wrong class is a mistake in the content. A name that no loaded bundle has is
    // only a warning, and the reference stays null.
    if (!candidates.empty()) Mistake(data, fmt::format("\"{}\" is no {}", data.text, DottedName(shape.targetName)));
    else if (m_library.observer) m_library.observer->OnUnknownName(data, *this);
    else LogWarning("\"{}\" refers to \"{}\", which is in no loaded bundle", m_source.entry->name, name);
}

Ref<Object> ContentLoader::FollowPath(std::string_view path, const Authored& data) {
    if (!m_holder) return Mistake(data, "an asset has no objects: refer to assets and templates by name"), nullptr;
    Ref<Object> object = m_pathRoot;
    // Empty steps are dropped, so "./A//B" means the same as "./A/B". If there is no object to
    // begin at, the first step is searched among the roots of the scene.
    for (const std::string& step : Split(path, '/', EmptyParts::Drop)) {
        object = PickByName(object ? object->Children() : m_scene->Roots(), step, data);
        if (!object) return nullptr;
    }
    // Null is left only if the path had no steps and began above the root; it then means the root
    // of the holder's tree.
    return object ? object : m_holder->Root();
}

// Succeeds only if exactly one object has the name, because picking one of several would depend on
// their order.
Ref<Object> ContentLoader::PickByName(const PooledList<Ref<Object>>& objects, std::string_view name,
                                      const Authored& data) {
    PooledList<Ref<Object>> fitting;
    for (const Ref<Object>& object : objects)
        if (object->Name() == name) fitting.push_back(object);
    // Former names count only if no object has the name now, and the first match ends the search.
    // The list covers the whole tree, so count() limits it to the objects of this level.
    for (const auto& [object, formerName] : m_formerNames)
        if (fitting.empty() && formerName == name && std::ranges::count(objects, object)) fitting.push_back(object);
    if (fitting.size() == 1) return fitting.front();

    std::vector<std::string_view> known;
    for (const Ref<Object>& object : objects) known.push_back(object->Name());
    if (fitting.empty()) Unknown(data, "object", name, known);
    else Mistake(data, fmt::format("\"{}\" fits {} objects; give them names of their own", data.text, fitting.size()));
    return nullptr;
}

}
