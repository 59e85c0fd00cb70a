/*
 * Keeps the player's progress in one shared StoreData and moves it between memory, the save file
 * and the server. Load empties the store, reads the file, lets the delegates bring in a server's
 * save and then raises the load event. SaveImmediate first asks the systems for their values and
 * then writes them. ProcessSaveString replaces the properties by a given text, writes them and
 * raises the same load event. SaveImmediate works only in the state Idle, and Disabled also blocks
 * Store, Remove, Load and Reset.
 */
#include "common/saves/PropertyStore.h"
#include "common/events/LoadEvent.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/logging/QVOutput.h"

namespace {

using State = PropertyStore::State;

struct StoreData {
    State state = State::Idle;
    ActiveProperties active;
    bool gameLoaded = false, fileExisted = false, gotRemoteDataInSession = false, tuningInitialised = false;

    SaveFile file;
    std::string text; // text of the last save, kept to reuse its memory
    Ref<Running> delayedSave;
    std::vector<PropertyStore::LoadDelegateCallBack> loadDelegates;
    Listeners<> onReplaced;
};

StoreData& Data() { return Shared<StoreData>(); }

// Sets the state until the returned object is destroyed. Then sets the state to Idle, unless it has become Disabled.
[[nodiscard]] auto BusyWith(State state) {
    Data().state = state;
    return Finally([] {
        // The store may have been disabled while it was busy, and Idle would enable it again.
        if (Data().state != State::Disabled) Data().state = State::Idle;
    });
}

bool AskLoadDelegates() {
    bool remote = false;
    // Loops over a copy, so that a delegate can add or remove delegates while it runs.
    for (const PropertyStore::LoadDelegateCallBack& delegate : std::vector(Data().loadDelegates))
        if (delegate) remote = delegate();
    return remote;
}

void ReadSaveFile(bool loadDelegates) {
    const auto loading = BusyWith(State::Loading);
    StoreData& data = Data();
    std::optional<PropertyList> saved = data.file.Read();
    data.fileExisted = saved.has_value();
    if (saved) data.active.properties = std::move(*saved);

    // The delegates must run before the origin and freshSavegame are set: ProcessSaveStringLite
    // replaces the whole of `active`, and would reset both.
    const bool remote = loadDelegates && AskLoadDelegates();
    data.active.dataOrigin = remote ? ActivePropertiesOrigin::Remote : ActivePropertiesOrigin::Local;
    // Without a file, a save from the server with 0 properties still counts as a fresh game.
    data.active.freshSavegame = !data.fileExisted && (!remote || data.active.GetPropertyCount() == 0);
    // Stays true for the session, even if a later load is local; Reset does not clear it.
    data.gotRemoteDataInSession |= remote;
    data.gameLoaded = true;
}

// Does not raise "OnGameDataSaveRequest", because the systems have not read the replaced
// properties yet and would store their old values over them.
void WriteReplacedSave() {
    const auto loading = BusyWith(State::Loading);
    PropertyStore::QuietSaveToFile();
}

const std::string& CurrentText() {
    // Each call overwrites the shared text, so the returned reference shows the new content after
    // the next call.
    SaveText::Write(Data().active.properties, Data().text);
    return Data().text;
}

}

void PropertyStore::Store(std::string_view name, std::string_view value) {
    if (!name.empty() && GetState() != State::Disabled) Data().active.properties.Set(name, value);
}

void PropertyStore::Remove(std::string_view name) {
    if (GetState() != State::Disabled) Data().active.properties.Remove(name);
}

const ActiveProperties& PropertyStore::GetActiveProperties() { return Data().active; }

void PropertyStore::SaveDelayed() {
    StoreData& data = Data();
    // Only plans the save. SaveImmediate checks at the end of the frame whether saving is allowed,
    // so a call during a load can still lead to a save.
    if (!data.delayedSave) data.delayedSave = StartRoutine(data.file, CallAfter(EndOfFrame(), &SaveImmediate));
}

void PropertyStore::SaveImmediate() {
    // A listener that saves again during the event below ends here, because the state is then
    // Saving. Without a loaded save, the empty list left by Reset could overwrite the player's
    // file.
    if (GetState() != State::Idle || !IsSaveGameLoaded() || !Data().tuningInitialised) return;
    const auto saving = BusyWith(State::Saving);
    // Listeners call Store during this event, so it must come before the text is made.
    EventDispatch::GenerateEventGuarded("OnGameDataSaveRequest");
    QuietSaveToFile();
}

void PropertyStore::SetTuningInitialised() { Data().tuningInitialised = true; }

BackgroundWriter::Writing PropertyStore::QuietSaveToFile() { return QuietSaveRawDataToFile(CurrentText()); }

BackgroundWriter::Writing PropertyStore::QuietSaveRawDataToFile(std::string_view text) {
    return Data().file.Write(text);
}

void PropertyStore::Load(bool loadDelegates) {
    if (GetState() == State::Disabled) return;
    Reset();
    ReadSaveFile(loadDelegates);
    LoadEvent::GenerateEvent(Data().active);
}

void PropertyStore::Reset() {
    if (GetState() == State::Disabled) return;
    StoreData& data = Data();
    data.active = {};
    data.gameLoaded = false;
    data.state = State::Idle;
}

void PropertyStore::AddLoadDelegateEvent(LoadDelegateCallBack callback) { Data().loadDelegates.push_back(callback); }

void PropertyStore::RemoveLoadDelegateEvent(LoadDelegateCallBack callback) {
    std::erase(Data().loadDelegates, callback);
}

bool PropertyStore::ProcessSaveString(std::string_view text) {
    if (!ProcessSaveStringLite(text)) return false;
    WriteReplacedSave();
    if (text.empty()) SaveFile::DeleteCopies();
    LoadEvent::GenerateEvent(Data().active);
    OnReplaced()(); // after the event: the next track is made for what its listeners have read
    return true;
}

bool PropertyStore::ProcessSaveStringLite(std::string_view text) {
    // Parse refuses an empty text, so the deletion of all progress needs its own case.
    Result<PropertyList> properties = text.empty() ? PropertyList() : SaveText::ParseWhole(text);
    if (!properties) {
        QVOutput::LogError("A text that is no save was ignored: {}", properties.error());
        return false;
    }
    StoreData& data = Data();
    data.active = {.properties = *std::move(properties)};
    data.gameLoaded = true;
    data.state = State::Idle;
    return true;
}

Listeners<SaveTrouble>& PropertyStore::OnTrouble() { return Data().file.OnTrouble(); }

Listeners<>& PropertyStore::OnReplaced() { return Data().onReplaced; }

std::string PropertyStore::GetSaveContentsString() { return CurrentText(); }

std::optional<PropertyList> PropertyStore::GetPropertiesFromFileContents(std::string_view text) {
    // Parse also accepts a save with a wrong count, so the result may be incomplete.
    Result<SaveText::Contents> contents = SaveText::Parse(text);
    if (!contents) return {};
    return std::move(contents->properties);
}

State PropertyStore::GetState() { return Data().state; }

void PropertyStore::SetState(State state) { Data().state = state; }

bool PropertyStore::IsSaveGameLoaded() { return Data().gameLoaded; }

bool PropertyStore::FilePreviouslyExisted() { return Data().fileExisted; }

bool PropertyStore::GotRemoteDataInSession() { return Data().gotRemoteDataInSession; }
