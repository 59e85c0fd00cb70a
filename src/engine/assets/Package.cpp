/*
 * Finds content of the game by name and opens the bundles that hold it when they are first needed.
 * Open() opens the main bundle once and applies its settings. OpenHolders() reads the list of
 * bundles from a note in that bundle, and opens each one that holds the name, with its needs.
 * After that, the library supplies the entries, so OpenHolders() must succeed before
 * PointAtNamed() is called. The shared State keeps the list and the opened bundles between calls.
 */
#include "engine/assets/Package.h"
#include "engine/assets/ContentLoader.h"
#include "engine/assets/SceneLoading.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/scene/WorldSettings.h"
#include <algorithm>
#include <map>

namespace engine::Package {
namespace {

// A bundle in the package's list of all bundles.
struct Listed {
    std::string name, file;
    // `needs` has names of other listed bundles. `holds` has names without folders, because
    // OpenHolders() compares them with the last part of a reference.
    std::vector<std::string> needs, holds;
    DESCRIBE(Listed, void, name, file, needs, holds)
};

struct State {
    Ref<AssetBundle> package;
    std::vector<Listed> directory;
    std::map<std::string, Ref<AssetBundle>> opened; // bundles that OpenHolders has opened, by their names
};

Result<Ref<AssetBundle>> OpenFile(std::string_view file) {
    const std::string path = Paths::Join(Folders::Package(), file);
    Result<std::string> bytes = Files::Read(path);
    if (!bytes) return Failure(bytes.error());
    const Result<Ref<AssetBundle>> bundle = AssetBundle::Open(std::move(*bytes));
    return bundle ? bundle : Failure(fmt::format("{}: {}", path, bundle.error()));
}

// Returns empty data if the package has no such note.
Authored Note(const AssetBundle& package, std::string_view name) {
    const BundleEntry* entry = package.FindEntry(BundleEntry::Kind::Note, name);
    return entry ? DecodeBody(entry->body) : Authored();
}

Result<> OpenWithNeeds(const Listed& listed) {
    State& state = Shared<State>();
    if (state.opened[listed.name]) return {};
    // The list can contain the main bundle too. Open() returns the one that is already open, so it
    // is not opened twice.
    const Result<Ref<AssetBundle>> bundle = listed.file == fileName ? Open() : OpenFile(listed.file);
    if (!bundle) return Failure(bundle.error());
    // Noted before the needs are opened. If A needs B and B needs A, the second visit to A returns
    // at once and the recursion ends.
    state.opened[listed.name] = *bundle;
    for (const Listed& other : state.directory)
        if (std::ranges::count(listed.needs, other.name))
            if (Result<> opened = OpenWithNeeds(other); !opened) return opened;
    return {};
}

// Opens all bundles that contain something with this name, and the bundles that these need.
Result<> OpenHolders(std::string_view reference) {
    const Result<Ref<AssetBundle>> package = Open();
    if (!package) return Failure(package.error());
    std::vector<Listed>& directory = Shared<State>().directory;
    if (directory.empty()) Loader().Load(directory, Note(**package, directoryNote));

    // "Icons/Ring" is looked up as "Ring". The folder plays no part here, so bundles with a "Ring"
    // in another folder are opened as well.
    const std::string_view name = Paths::FileName(reference);
    std::vector<std::string_view> known;
    for (const Listed& listed : directory) {
        known.insert(known.end(), listed.holds.begin(), listed.holds.end());
        if (std::ranges::count(listed.holds, name))
            if (Result<> opened = OpenWithNeeds(listed); !opened) return opened;
    }
    if (std::ranges::count(known, name)) return {};
    // The name is in no bundle, so the error suggests a similar one if there is any.
    const std::string_view nearest = NearestName(name, known);
    return Failure(fmt::format("The content has nothing named \"{}\"{}", name,
                               nearest.empty() ? "" : fmt::format("; did you mean \"{}\"?", nearest)));
}

Result<> PointAtNamed(void* reference, const Shape& shape, std::string_view name) {
    // Takes the first candidate that fits the shape; candidates of another class are passed over.
    for (const BundledEntry& candidate : Shared<BundleLibrary>().Candidates(name))
        if (PointAt(reference, shape, candidate.bundle->Load(*candidate.entry))) return {};
    return Failure(fmt::format("The content has no {} named \"{}\"", DottedName(shape.targetName), name));
}

}

Result<Ref<AssetBundle>> Open() {
    State& state = Shared<State>();
    if (state.package) return state.package;
    const Result<Ref<AssetBundle>> package = OpenFile(fileName);
    if (!package) return package;
    // Stored before the settings are applied. Faulty settings are logged, but the package stays
    // open and usable. A failure to open it is not stored, so the next call tries again.
    state.package = *package;
    if (const Result<> applied = WorldSettings::Apply(Note(**package, settingsNote)); !applied)
        LogError("The package's settings: {}", applied.error());
    return package;
}

Result<Ref<Tracked>> LoadAnything(std::string_view name) {
    if (const Result<> opened = OpenHolders(name); !opened) return Failure(opened.error());
    // A scene takes precedence over an asset or template of the same name.
    if (SceneExists(name)) return LoadScene(name).GetScene();
    Ref<Tracked> found;
    if (const Result<> loaded = PointAtNamed(&found, ShapeOf<Ref<Tracked>>(), name); !loaded)
        return Failure(loaded.error());
    return found;
}

// Has no result to return, so errors of either step end in the log.
void LoadInto(void* reference, const Shape& shape, std::string_view name) {
    Result<> outcome = OpenHolders(name);
    if (outcome) outcome = PointAtNamed(reference, shape, name);
    if (!outcome) LogError("{}", outcome.error());
}

}
