/*
 * Packs the planned items into bundles in memory, loads them through the engine and turns what
 * goes wrong into mistakes in the Stock. Inspect() opens all bundles first and then loads each
 * entry. Meanwhile the BundleLibrary calls the Inspection back, which records references, mentions
 * and filled objects. The later checks read these records, so they must run after LoadAll().
 * CheckNames() stands apart: it loads nothing and only compares the items of the Stock, each of
 * which must already have its bundle.
 */
#include "content/Inspection.h"
#include "content/Check.h"
#include "engine/assets/BundleLibrary.h"
#include "engine/assets/Downloads.h"
#include "engine/assets/Resources.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/scene/Scene.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <unordered_map>

namespace content {
namespace {

constexpr std::string_view bootScene = "s_boot";

// Returns a key for finding name clashes. A scene and an asset may have the same name, so their keys differ.
std::string NameKey(const Item& item) {
    // Scene and asset names are compared without regard to case.
    if (item.kind == Item::Kind::Scene) return "scene " + ToLower(item.name);
    // An item outside the catalogue clashes only if bundle, path, class and name are all the same.
    if (!item.listed) return fmt::format("part {} {} {} {}", item.bundle->name, item.path, item.className, item.name);
    // The extension is cut off, so two resources whose paths differ only in the extension clash.
    if (item.path.starts_with(Resources::folder)) return "resource " + item.path.substr(0, item.path.rfind('.'));
    return "asset " + ToLower(item.name);
}

// A bundle is not a variant of itself, so two equal names within one bundle still clash.
bool AreVariants(const PlannedBundle& a, const PlannedBundle& b) { return &a != &b && a.BaseName() == b.BaseName(); }

// Looks in one direction only: what `other` has and `variant` lacks, compared by path. ItemsOf()
// leaves out faulty items, so failedNames is asked first; otherwise an item that is faulty in one
// variant would also be reported as lacking there.
void CheckVariant(const PlannedBundle& variant, const PlannedBundle& other, Stock& stock) {
    const std::vector<Item*> items = stock.ItemsOf(variant);
    for (const Item* wanted : stock.ItemsOf(other))
        if (!stock.failedNames.contains(wanted->name) && !std::ranges::count(items, wanted->path, &Item::path))
            stock.mistakes.insert(fmt::format("{}: the bundle \"{}\" lacks its own \"{}\"", wanted->data.where,
                                              variant.name, wanted->name));
}

// Copies the names of the fields, and the file and line of each field. Leaves out the values, because a second copy of
// all pictures would need too much memory.
Authored Outline(const Authored& fields) {
    // Copies one level only: what lies inside a field is dropped too.
    Authored outline = At(fields.where);
    for (const Authored& item : fields.items) outline.items.push_back(Field(item.name, At(item.where)));
    return outline;
}

// The three rules grow wider: first the package alone, then also the first group, then also the
// lasting group and the bundle's own group.
bool IsThereAtBoot(const PlannedBundle& bundle) { return bundle.IsPackage(); }
bool IsThereEarly(const PlannedBundle& bundle) { return bundle.IsPackage() || bundle.group == BundlePlan::firstGroup; }
bool IsThereFor(const PlannedBundle& from, const PlannedBundle& to) {
    // Two bundles without a group do not belong together, hence the test for an empty group.
    return IsThereEarly(to) || to.group == BundlePlan::lastingGroup || &from == &to ||
           (!to.group.empty() && to.group == from.group);
}

// Observes the BundleLibrary for as long as it lives. It keeps plain pointers to items of the
// Stock and to entries of opened bundles, so both must stay where they are until the last check is
// done.
class Inspection final : private LoadObserver {
public:
    explicit Inspection(Stock& stock) : m_stock(stock) { Shared<BundleLibrary>().observer = this; }
    ~Inspection() { Shared<BundleLibrary>().observer = nullptr; }

    void Open(const PlannedBundle& planned);
    void LoadAll();
    void CheckDownloads();
    void RunChecks();
    void CheckMentions();
    void CheckReferences();

private:
    struct Reference {
        Item* to;
        std::string where;
    };
    // An object that was filled during loading, kept for RunChecks() with the places of its
    // fields.
    struct Subject {
        Item* item;
        Ref<Tracked> subject;
        std::vector<Authored> written;
    };

    void OnReference(BundledEntry from, BundledEntry to, const Authored& reference) override;
    void OnUnknownName(const Authored& reference, Loader& loader) override;
    void OnMention(BundledEntry in, std::string_view list, const Authored& mention) override;
    void OnFilled(BundledEntry in, Tracked& subject, std::span<const Authored> written) override;
    void OnMistakes(BundledEntry in, std::span<const std::string> mistakes) override;

    Item& ItemOf(BundledEntry source) const { return *m_items.at(source.entry); }
    void Load(BundledEntry source);
    void CheckReach(Item& start, bool (*isThere)(const PlannedBundle&));

    Stock& m_stock;
    std::vector<BundledEntry> m_entries;
    // Leads from an entry, as the engine knows it, back to the planned item.
    std::unordered_map<const BundleEntry*, Item*> m_items;
    std::unordered_map<Item*, std::vector<Reference>> m_references;
    // The item is null for a mention that comes from a recipe.
    std::vector<std::pair<Item*, Authored>> m_mentions;
    std::vector<Subject> m_subjects;
};

void Inspection::Open(const PlannedBundle& planned) {
    const std::vector<Item*> items = m_stock.ItemsOf(planned);
    // The game downloads external bundles, so they may only use what is declared as DOWNLOADABLE.
    const auto origin = planned.external ? AssetBundle::Origin::Download : AssetBundle::Origin::Package;
    // The places are kept here, unlike in the written package, so that mistakes can name the
    // source.
    const Result<Ref<AssetBundle>> bundle = AssetBundle::Open(EncodeItems(planned.name, items, Places::Keep), origin);
    for (std::size_t i = 0; i < items.size(); ++i) {
        // If the bundle can't be opened, all its items become faulty and none gets an entry, so
        // nothing later tries to load them.
        if (!bundle) {
            m_stock.Blame(*items[i], At(planned.where), bundle.error());
            continue;
        }
        // Entry i belongs to items[i], because EncodeItems() keeps the order of the items.
        m_entries.push_back({bundle->Get(), &(*bundle)->Entries()[i]});
        m_items[m_entries.back().entry] = items[i];
    }
}

void Inspection::LoadAll() {
    Item* loading = nullptr;
    // While items load, each error in the log counts as a mistake of the item in `loading`, which
    // must therefore be set before each Load(). The sink refers to local variables, so the former
    // sink must be back before this method returns.
    const Logger::Sink former = Logger::SetSink([&](const LogLine& line) {
        if (line.IsError()) m_stock.Blame(*loading, loading->data, line.text);
    });
    for (const BundledEntry& source : m_entries) {
        loading = &ItemOf(source);
        Load(source);
    }
    Logger::SetSink(former);
}

void Inspection::Load(BundledEntry source) {
    const auto [bundle, entry] = source;
    if (entry->kind == Item::Kind::Scene)
        bundle->Fill(Scene::Open(std::string(entry->name)), *entry); // the scene stays inactive
    else bundle->Load(*entry);
}

// Checks that each downloaded bundle stays within the memory limits. A mistake is reported at the asset that has the
// bundle's name.
void Inspection::CheckDownloads() {
    for (const BundledEntry& source : m_entries) {
        // Without the comparison of names, the whole bundle would be checked again for each of its
        // entries.
        if (!source.bundle->IsDownloaded() || source.entry->name != source.bundle->Name()) continue;
        if (const Result<> fits = Downloads::CheckMemory(*source.bundle); !fits)
            m_stock.Blame(ItemOf(source), ItemOf(source).data, fits.error());
    }
}

void Inspection::RunChecks() {
    // Skip what did not load completely: further checks would only report the same mistake in other words.
    std::erase_if(m_subjects, [](const Subject& filled) { return filled.item->faulty || !filled.subject; });
    // The faulty items were removed before this loop, so an item that fails here still has its
    // other objects checked, and all their mistakes appear in one run.
    for (const Subject& filled : m_subjects) {
        Loader loader;
        Findings findings(loader, filled.written);
        Check::RunAll(*filled.subject, findings);
        m_stock.Blame(*filled.item, loader.Mistakes());
    }
}

void Inspection::CheckMentions() {
    std::map<std::string, std::vector<std::string_view>> lists;
    // The lists hold views of the names in `declared`, which must not change while they are in
    // use.
    for (const auto& [list, names] : m_stock.declared) lists[list].assign(names.begin(), names.end());
    for (const Authored& mention : m_stock.mentioned) m_mentions.emplace_back(nullptr, mention);
    for (const auto& [item, mention] : m_mentions) {
        Loader loader;
        // The name of a mention is the kind of name, such as "text id". A kind that nobody has
        // declared gives an empty list.
        MentionCheck::Run(mention, lists[mention.name], loader);
        if (item) m_stock.Blame(*item, loader.Mistakes());
        else m_stock.Note(loader.Mistakes());
    }
}

void Inspection::CheckReferences() {
    for (Item& from : m_stock.items) {
        for (const auto& [to, where] : m_references[&from]) {
            // Noted even if the reference is fine, because the package writer derives the
            // dependencies of the bundles from it.
            from.needs.insert(to->bundle);
            if (!IsThereFor(*from.bundle, *to->bundle))
                m_stock.Blame(from, At(where),
                              fmt::format("\"{}\" lies in the bundle \"{}\", which need not be loaded when \"{}\" is; "
                                          "move it there or into the group {}",
                                          to->name, to->bundle->name, from.bundle->name, BundlePlan::lastingGroup));
        }
        // These checks are stricter than the one above. For example, if the boot scene refers to
        // an item in the first group, IsThereFor() accepts that, but IsThereAtBoot() does not,
        // because only the package is there at boot.
        if (from.kind == Item::Kind::Scene && from.name == bootScene) CheckReach(from, &IsThereAtBoot);
        if (from.bundle->group == BundlePlan::firstGroup) CheckReach(from, &IsThereEarly);
    }
}

// Reports each item that `start` needs, directly or through other items, if the item's bundle is not loaded yet.
// `isThere` returns true for a loaded bundle.
void Inspection::CheckReach(Item& start, bool (*isThere)(const PlannedBundle&)) {
    // Holds the items already found, so that items which refer to each other don't keep the loop
    // running for ever.
    std::set<Item*> reached{&start};
    for (std::vector<Item*> open{&start}; !open.empty();) {
        Item* from = open.back();
        open.pop_back();
        // An item in a bundle that is not there is reported but not followed. The mistake counts
        // against `start`, though its place is that of the reference, which may lie in another
        // item.
        for (const auto& [to, where] : m_references[from]) {
            if (!isThere(*to->bundle))
                m_stock.Blame(start, At(where),
                              fmt::format("\"{}\" lies in the bundle \"{}\", which is not loaded yet when \"{}\" needs "
                                          "it; move it into the package",
                                          to->name, to->bundle->name, start.name));
            else if (reached.insert(to).second) open.push_back(to);
        }
    }
}

void Inspection::OnReference(BundledEntry from, BundledEntry to, const Authored& reference) {
    // Only recorded here; CheckReferences() judges it once everything is loaded.
    m_references[&ItemOf(from)].push_back({&ItemOf(to), reference.where});
}

void Inspection::OnUnknownName(const Authored& reference, Loader& loader) {
    // The source with this name has already been reported, so its absence is no new mistake.
    if (m_stock.failedNames.contains(reference.text)) return;
    std::vector<std::string_view> known;
    for (const Item& item : m_stock.items)
        if (item.kind != Item::Kind::Scene) known.push_back(item.name);
    loader.Unknown(reference, "asset or template", reference.text, known);
}

void Inspection::OnMention(BundledEntry in, std::string_view list, const Authored& mention) {
    // The mention is named after its list, because CheckMentions() finds the list by that name.
    m_mentions.emplace_back(&ItemOf(in), Field(std::string(list), mention));
}

void Inspection::OnFilled(BundledEntry in, Tracked& subject, std::span<const Authored> written) {
    Subject& filled = m_subjects.emplace_back(&ItemOf(in), subject);
    std::ranges::transform(written, std::back_inserter(filled.written), &Outline);
}

void Inspection::OnMistakes(BundledEntry in, std::span<const std::string> mistakes) {
    m_stock.Blame(ItemOf(in), mistakes);
}

}

void CheckNames(const BundlePlan& plan, Stock& stock) {
    std::map<std::string, std::vector<const Item*>> named;
    for (Item& item : stock.items) {
        // Holds the items that share this key lawfully: the first one and its counterparts in
        // other variants. If two variants both have "title" and a third bundle has it too, the
        // item that comes later in the Stock and is no variant of the others is blamed.
        std::vector<const Item*>& others = named[NameKey(item)];
        const auto twin =
            std::ranges::find_if(others, [&](const Item* other) { return !AreVariants(*other->bundle, *item.bundle); });
        if (twin == others.end()) others.push_back(&item);
        else
            stock.Blame(item, item.data, fmt::format("the name \"{}\" is taken by {}", item.name, (*twin)->data.where));
    }
    // Each pair is visited in both orders, because CheckVariant() looks in one direction only.
    const std::vector<const PlannedBundle*> bundles = plan.Bundles();
    for (const PlannedBundle* variant : bundles)
        for (const PlannedBundle* other : bundles)
            if (AreVariants(*variant, *other)) CheckVariant(*variant, *other, stock);
}

void Inspect(BundlePlan& plan, Stock& stock) {
    Inspection inspection(stock);
    // All bundles are opened before anything loads, because an item may refer to one in another
    // bundle.
    inspection.Open(plan.GetPackage());
    for (const PlannedBundle* bundle : plan.Bundles()) inspection.Open(*bundle);
    inspection.LoadAll();
    inspection.CheckDownloads();
    inspection.RunChecks();
    inspection.CheckMentions();
    inspection.CheckReferences();
}

}
