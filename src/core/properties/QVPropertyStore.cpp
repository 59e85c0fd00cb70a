/*
 * Keeps the named values of the active save identifier in memory and moves them to and from disk,
 * calling handlers on the way. A load turns the stored text into a list and hands it to the load
 * handlers. A save lets handlers change the list and settle conflicts, and then writes the primary
 * file and its backup. The handlers and the pointer to the current store are shared, and the
 * static functions act on that store. The static Save functions need a finished load, and m_isBusy
 * keeps a load, reset or save from starting inside the handlers of another.
 */
#include "core/properties/QVPropertyStore.h"
#include "core/logging/QVOutput.h"
#include "core/properties/PropertyFileText.h"
#include "core/properties/QVSaveMethodEncrypted.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell {
namespace {

// Takes a copy of the list, because a handler may add or remove handlers.
template <class Handler> void ForEachHandler(std::vector<Handler> handlers, const auto& call) {
    // A handler that is removed during the round is still called from the copy, and one that is
    // added waits for the next round.
    for (const Handler& handler : handlers) {
        try {
            if (handler) call(handler);
        } catch (...) {
            LogCaught("Property store handler");
        }
    }
}

// Doesn't forward the arguments: each handler gets the same objects, so a change to the properties
// or flags reaches the handlers after it.
template <class Handler> void CallEach(const std::vector<Handler>& handlers, auto&&... arguments) {
    ForEachHandler(handlers, [&](const Handler& handler) { handler(arguments...); });
}

[[nodiscard]] auto SetForScope(bool& flag) {
    flag = true;
    return Finally([&flag] { flag = false; });
}

}

QVPropertyStore::QVPropertyStore(std::string_view key, int clientVersion, std::string outputFileName)
    : m_propertyFileStorage(std::make_unique<QVSaveMethodEncrypted>(key, std::move(outputFileName))),
      m_clientVersion(clientVersion) {
    // If the storage rejects the key or the file name, its exception comes before this line and
    // the previous store stays current.
    Common().current = this;
}

void QVPropertyStore::Shutdown() {
    StopRoutine(m_delayedSave);
    // If a newer store has taken over, its state and the handlers stay untouched.
    if (CommonState* common = SharedIfMade<CommonState>(); common && common->current == this)
        *common = {{.afterConflictsResolved = std::move(common->afterConflictsResolved)}};
}

QVPropertyStore* QVPropertyStore::LoadedStore() {
    QVPropertyStore* const store = Common().current;
    return store && store->m_isLoaded ? store : nullptr;
}

void QVPropertyStore::AddLoadHandler(LoadHandler handler, bool callIfLoaded) {
    Common().load.push_back(handler);
    if (QVPropertyStore* store = LoadedStore(); store && callIfLoaded) handler(store->m_activeProperties, false);
}

void QVPropertyStore::Load() {
    if (QVPropertyStore* store = Common().current) store->LoadFromIdentifier(store->m_activeSaveIdentifier);
}

// Takes the identifier by value, because Load passes the same member that is assigned here.
void QVPropertyStore::LoadFromIdentifier(std::string identifier) {
    if (m_isBusy) return;
    m_activeSaveIdentifier = std::move(identifier);
    const std::optional<QVPropertyList> stored = LoadPropertyData(m_activeSaveIdentifier);
    m_activeProperties = stored.value_or(QVPropertyList());
    NotifyLoaded(!stored);
    // Set last: during a first load, the handlers find no loaded store yet, so the static Save
    // functions do nothing for them.
    m_isLoaded = true;
}

void QVPropertyStore::Reset() {
    if (m_isBusy) return;
    // A delayed save that is still waiting goes through SaveImmediate, so it writes nothing unless
    // a load comes first.
    m_isLoaded = false;
    m_activeProperties.Clear();
    NotifyLoaded(true);
}

void QVPropertyStore::NotifyLoaded(bool isNewFile) {
    const auto busy = SetForScope(m_isBusy);
    CallEach(Common().load, m_activeProperties, isNewFile);
}

bool QVPropertyStore::SaveImmediate(bool canResolveConflicts) {
    QVPropertyStore* const store = LoadedStore();
    return store && store->SaveInternal(canResolveConflicts);
}

bool QVPropertyStore::SaveDelayed(bool canResolveConflicts) {
    QVPropertyStore* const store = LoadedStore();
    if (store && !store->m_delayedSave)
        store->m_delayedSave = QVCoroutine::Start(store->SaveAtEndOfFrame(canResolveConflicts));
    // True means that a save is pending, not that it will succeed.
    return store;
}

Routine QVPropertyStore::SaveAtEndOfFrame(bool canResolveConflicts) {
    co_await EndOfFrame();
    // Reset m_delayedSave first, so that the save handlers can request another save with SaveDelayed.
    m_delayedSave = nullptr;
    SaveImmediate(canResolveConflicts);
}

bool QVPropertyStore::SaveInternal(bool canResolveConflicts) {
    if (m_isBusy) return false;
    {
        const auto busy = SetForScope(m_isBusy);
        CallEach(Common().save, m_activeProperties);
        // Without `canResolveConflicts`, the modifySave handlers are not called either.
        const bool settled = !canResolveConflicts || ResolveConflicts();
        // These handlers are called even if conflicts were not checked or could not be settled.
        CallEach(Common().afterConflictsResolved, m_activeProperties);
        // The write comes before the test of `settled`: if the conflicts stay unsettled, the file
        // is still updated, but the result is false and the saveSuccess handlers are skipped.
        if (!SavePropertyData(m_activeSaveIdentifier, m_activeProperties) || !settled) return false;
    }
    // The store is no longer busy here, so these handlers can start another save or load.
    CallEach(Common().saveSuccess, m_activeProperties);
    return true;
}

// Lets the handlers resolve conflicts with other copies of the save, such as the one in the cloud. Returns false if the
// handlers have failed.
bool QVPropertyStore::ResolveConflicts() {
    bool hasConflicts = false, conflictsResolved = false, changesApplied = false;
    // `conflictsResolved` is not reset between handlers. A handler that throws leaves
    // `hasConflicts` as the one before it set it.
    ForEachHandler(Common().modifySave, [&](const ModifySaveHandler& modify) {
        // Overwrite earlier results: only the result of the last handler counts.
        hasConflicts = modify(m_activeProperties, conflictsResolved);
    });
    if (!hasConflicts || !IsThereAnyResolveConflictHandler()) return true;
    CallEach(Common().resolveConflict, m_activeProperties, conflictsResolved, changesApplied);
    return conflictsResolved || changesApplied;
}

std::string QVPropertyStore::GetLastSaveIdentifier(std::span<const std::string> identifiers) const {
    if (identifiers.empty()) return std::string(defaultSaveIdentifier);
    const std::string* last = &identifiers.front();
    std::int64_t lastVersion = 0;
    for (const std::string& identifier : identifiers) {
        // A save without a version counts as 0 and can't win, and a tie keeps the earlier save:
        // versions none, 5, 7 and 7 give the third identifier.
        const std::int64_t version = TryGetSaveVersion(identifier).value_or(0);
        if (version <= lastVersion) continue;
        lastVersion = version;
        last = &identifier;
    }
    return *last;
}

std::optional<std::int64_t> QVPropertyStore::TryGetSaveVersion(std::string_view identifier) const {
    // Read the version from the save's own properties. The property's name is the save's identifier.
    const std::string version = GetPropertyValueFromSave(identifier, identifier);
    // Text that isn't empty is parsed, with no fallback to the time of the file.
    return version.empty() ? m_propertyFileStorage->TryGetSaveVersion(identifier) : ParseNumber<std::int64_t>(version);
}

QVPropertyList QVPropertyStore::GetPropertyListFromSave(std::string_view identifier) const {
    if (identifier == m_activeSaveIdentifier) return m_activeProperties;
    if (m_isBusy) return {};
    return LoadPropertyData(identifier).value_or(QVPropertyList());
}

bool QVPropertyStore::TrySetPropertyValueOnSave(std::string_view identifier, std::string_view key,
                                                std::string_view value) {
    const bool isActive = identifier == m_activeSaveIdentifier;
    // While the store is busy, GetPropertyListFromSave returns an empty list for other saves.
    // Writing that list back would lose their values.
    if (!isActive && m_isBusy) return false;
    QVPropertyList properties = GetPropertyListFromSave(identifier);
    properties.AddProperty(key, value);
    if (isActive) m_activeProperties = properties;
    // Writes only if the value reads back unchanged, and calls no handlers. For the active save,
    // the list in memory has changed even if this returns false.
    return properties.AsString(key) == value && SavePropertyData(identifier, properties);
}

std::optional<QVPropertyList> QVPropertyStore::LoadPropertyData(std::string_view identifier) const {
    for (const FileType type : {FileType::Primary, FileType::Backup})
        if (const std::optional<std::string> text = m_propertyFileStorage->LoadData(type, identifier))
            if (std::optional<QVPropertyList> properties = PropertyFileText::Read(*text, m_clientVersion))
                return properties;
    return {};
}

bool QVPropertyStore::SavePropertyData(std::string_view identifier, const QVPropertyList& properties) {
    const std::string text = PropertyFileText::Write(properties, m_clientVersion);
    const bool saved = m_propertyFileStorage->SaveData(FileType::Primary, text, identifier);
    // The backup is replaced only after the primary file was written, so a failed write leaves the
    // earlier backup for LoadPropertyData.
    if (saved && m_propertyFileStorage->BackupData(identifier)) return true;
    QVOutput::LogError("Unable to {} QVPropertyStore data of save identifier '{}'.", saved ? "backup" : "save",
                       identifier);
    return false;
}

}
