/*
 * Turns the files of the content folder into items of the stock. Read makes tasks from the files,
 * Run lets each task fill its own job, and Gather moves the jobs' results into the stock. Only Run
 * uses several threads, and they write to jobs but not to the stock, so the stock needs no lock.
 * Gather follows the order of the tasks, so the order of the items doesn't depend on which thread
 * finished first.
 */
#include "content/Sources.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <atomic>
#include <thread>

namespace content {
namespace {

// One source and its recipe. Without a recipe, the source is a data asset, template or scene, and is taken as written.
struct Task {
    const Recipe* recipe;
    Job job;
};

bool IsSource(std::string_view path) {
    // The second test covers everything below the top folder, so "ui/_raw/a.svg" is left out too.
    const bool isMaterial = path.starts_with('_') || path.contains("/_");
    const bool isForPeople = path.ends_with(".md") || path == "look.png";
    return !isMaterial && !isForPeople && path != settingsFile && path != BundlePlan::file &&
           path != ContentFolder::paletteFile;
}

bool IsClassName(std::string_view key) { return !key.empty() && IsUpper(key.front()); }

// A value without a place takes that of its nearest ancestor with one. A root without one takes
// `where`.
void FillPlaces(Authored& data, const std::string& where) {
    if (data.where.empty()) data.where = where;
    for (Authored& item : data.items) FillPlaces(item, data.where);
}

class Sources {
public:
    Sources(const ContentFolder& folder, BundlePlan& plan, Stock& stock)
        : m_folder(folder), m_plan(plan), m_stock(stock) {}

    void Read(const std::string& path);
    void Run(RecipeCache& cache);
    void Gather();

private:
    void AddDocument(const std::string& path, std::string name, Authored document, Loader& loader);
    void Gather(Job& job);
    void AddItem(Product product, Job& job);

    const ContentFolder& m_folder;
    BundlePlan& m_plan;
    Stock& m_stock;
    std::deque<Task> m_tasks;
};

void Sources::Read(const std::string& path) {
    Loader loader;
    const std::string name(Paths::Stem(path)), extension = ToLower(Paths::Extension(path));
    if (extension == ".yaml") {
        if (std::optional<Authored> document = m_folder.ReadYaml(path, loader))
            AddDocument(path, name, std::move(*document), loader);
    } else if (const Recipe* recipe = Recipe::Find(extension)) {
        if (std::optional<std::string> bytes = m_folder.ReadFile(path, loader))
            m_tasks.push_back({recipe, Job(m_folder, path, name, {.text = std::move(*bytes), .where = path + ":1"})});
    } else {
        loader.Mistake(At(path + ":1"), "no recipe takes such a file; begin its name with _ if others only read it");
    }
    m_stock.Note(loader.Mistakes());
    // Remembers the name so that FindTemplate doesn't also report it as unknown.
    if (!loader.Mistakes().empty()) m_stock.failedNames.insert(name);
}

// Each entry under `assets:` goes through here again, as if it were a file of its own. With a
// recipe "mesh", `assets: { a: { mesh: ... }, B: { Image: ... } }` gives a task "a" with that
// recipe and a task "B" without one. An empty document passes too and becomes an empty template.
void Sources::AddDocument(const std::string& path, std::string name, Authored document, Loader& loader) {
    if (!document.IsMap() && !document.IsEmpty())
        return loader.Mistake(document, "write a map: a template, a scene or an asset");
    const auto isKind = [](const Authored& item) { return item.name == "assets" || Recipe::Find(item.name); };
    const auto kind = std::ranges::find_if(document.items, isKind);
    if (kind == document.items.end())
        return m_tasks.push_back({nullptr, Job(m_folder, path, std::move(name), std::move(document))});
    if (document.items.size() > 1)
        return loader.Mistake(*kind, "this key stands alone; use `assets:` for several things in one file");

    if (const Recipe* recipe = Recipe::Find(kind->name))
        return m_tasks.push_back({recipe, Job(m_folder, path, std::move(name), std::move(*kind))});
    if (!kind->IsMap()) return loader.Mistake(*kind, "write a map from names to assets");
    for (Authored& named : kind->items) {
        std::string ownName = std::exchange(named.name, {});
        AddDocument(path, std::move(ownName), std::move(named), loader);
    }
}

void TakeAsItStands(Job& job) {
    const Authored& source = job.Source();
    // A single key that starts with a capital makes a data asset. Two such keys make a template,
    // and TreeReader then reports them as unknown keys.
    if (source.items.size() == 1 && IsClassName(source.items[0].name))
        job.AddAsset(job.Name(), source.items[0].name, source.items[0]);
    else job.AddTemplate(job.Name(), source);
}

void RunTask(Task& task, RecipeCache& cache) {
    // On a worker thread, an exception that got out would end the program. As a mistake, it costs
    // only this job its results.
    try {
        if (!task.recipe) TakeAsItStands(task.job);
        else if (task.recipe->slow) cache.Run(*task.recipe, task.job);
        else task.recipe->make(task.job);
    } catch (const std::exception& error) {
        task.job.Mistake(task.job.Source(), error.what());
    }
}

void Sources::Run(RecipeCache& cache) {
    const auto isSlow = [](const Task& task) { return task.recipe && task.recipe->slow; };
    std::atomic<std::size_t> next = 0;
    const auto runSlowOnes = [&] {
        // The counter gives each index to just one thread.
        for (std::size_t index; (index = next++) < m_tasks.size();)
            if (isSlow(m_tasks[index])) RunTask(m_tasks[index], cache);
    };
    // Declared after `next` and `runSlowOnes`, so the threads are joined before those are
    // destroyed. With 8 cores, 7 workers start, and this thread joins in once the other tasks are
    // done. If the number of cores is unknown, it is 0 and this thread does everything.
    std::vector<std::jthread> workers;
    for (unsigned core = 1; core < std::thread::hardware_concurrency(); ++core) workers.emplace_back(runSlowOnes);
    for (Task& task : m_tasks)
        if (!isSlow(task)) RunTask(task, cache);
    runSlowOnes();
}

void Sources::Gather() {
    for (Task& task : m_tasks) {
        if (task.job.Mistakes().empty()) Gather(task.job);
        // Comes after gathering, because that can add mistakes too.
        m_stock.Note(task.job.Mistakes());
        if (!task.job.Mistakes().empty()) m_stock.failedNames.insert(task.job.Name());
    }
}

void Sources::Gather(Job& job) {
    Job::Output& made = job.Made();
    for (Product& product : made.products) AddItem(std::move(product), job);
    for (Job::File& file : made.files)
        if (!m_stock.files.try_emplace(file.path, std::move(file.bytes)).second)
            job.Mistake(job.Source(), fmt::format("another source makes the file \"{}\" too", file.path));
    for (const Authored& name : made.declared) m_stock.declared[name.name].insert(name.text);
    // The cache stores no places for mentions, so restored ones get the place of the job's source.
    for (Authored& mention : made.mentioned)
        FillPlaces(m_stock.mentioned.emplace_back(std::move(mention)), job.Source().where);
}

// Returns the product's path in the bundle, as if the product were a file in the folder of its source. All language
// variants of a bundle use the same paths.
std::string PathOf(const Product& product, std::string_view source, const PlannedBundle& bundle) {
    std::vector<std::string> steps = Split(Paths::Folder(source), '/', EmptyParts::Drop);
    // For the variant "de", the product "Star" of "ui/de/Icons.yaml" gets the path "ui/star.yaml".
    // A part gets the path of its owner.
    std::erase(steps, bundle.Variant());
    steps.push_back(product.owner.empty() ? product.name : product.owner);
    return ToLower(fmt::format("{}{}", fmt::join(steps, "/"), Paths::Extension(source)));
}

Item::Kind KindOf(const Product& product) {
    if (product.className.empty()) return product.data.Find("objects") ? Item::Kind::Scene : Item::Kind::Template;
    return product.owner.empty() ? Item::Kind::Asset : Item::Kind::Part;
}

void Sources::AddItem(Product product, Job& job) {
    PlannedBundle* bundle = product.bundle.empty() ? m_plan.HolderOf(job.Path()) : m_plan.Find(product.bundle);
    if (!bundle)
        return job.Mistake(At(job.Source().where), product.bundle.empty()
                                                       ? "no bundle of bundles.yaml holds this file"
                                                       : "bundles.yaml has no bundle " + product.bundle);
    const Item::Kind kind = KindOf(product);
    // If a product's name contains folders, they stay in the path, and the item's name is only the
    // last step.
    Item& item = m_stock.items.emplace_back(kind, std::string(Paths::FileName(product.name)), product.className,
                                            PathOf(product, job.Path(), *bundle), std::move(product.data), bundle);
    // Assets and templates are always listed, scenes never, and parts only if their recipe asks
    // for it.
    item.listed = kind == Item::Kind::Part ? product.listed : kind != Item::Kind::Scene;
    item.data.name.clear();
    FillPlaces(item.data, job.Source().where);
}

}

void MakeSources(const ContentFolder& folder, RecipeCache& cache, BundlePlan& plan, Stock& stock) {
    Sources sources(folder, plan, stock);
    for (const std::string& path : folder.ListFiles())
        if (IsSource(path)) sources.Read(path);
    sources.Run(cache);
    sources.Gather();
}

}
