#pragma once
#include "core/properties/IQVSaveMethod.h"
#include "core/properties/QVPropertyList.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// A small store of named values, in addition to the game's main save. Each save identifier has its own encrypted file.
class QVPropertyStore : public PlainSystem {
public:
    using FileType = IQVSaveMethod::FileType;
    static constexpr std::string_view defaultSaveIdentifier = "";

    // Handlers are called in the order in which they were added. If one throws, the exception is logged, and the next
    // one is called.
    using LoadHandler = Callback<void(QVPropertyList& properties, bool isNewFile)>;
    using SaveHandler = Callback<void(QVPropertyList& properties)>;
    // Called before a save is written. Returns true if the properties conflict with another copy of the save, such as
    // the one in the cloud. Sets `conflictsResolved` to true if the handler has already resolved the conflicts.
    using ModifySaveHandler = Callback<bool(QVPropertyList& properties, bool& conflictsResolved)>;
    using ResolveConflictHandler = Callback<void(QVPropertyList& properties, bool overrideData, bool& changesApplied)>;

    static void AddLoadHandler(LoadHandler handler, bool callIfLoaded);
    static void RemoveLoadHandler(LoadHandler handler) { Remove(Common().load, handler); }
    static void AddSaveHandler(SaveHandler handler) { Common().save.push_back(handler); }
    static void RemoveSaveHandler(SaveHandler handler) { Remove(Common().save, handler); }
    static void AddModifySaveHandler(ModifySaveHandler handler) { Common().modifySave.push_back(handler); }
    static void RemoveModifySaveHandler(ModifySaveHandler handler) { Remove(Common().modifySave, handler); }
    static void AddResolveConflictHandler(ResolveConflictHandler handler) {
        Common().resolveConflict.push_back(handler);
    }
    static void RemoveResolveConflictHandler(ResolveConflictHandler handler) {
        Remove(Common().resolveConflict, handler);
    }
    static void AddAfterConflictsResolvedHandler(SaveHandler handler) {
        Common().afterConflictsResolved.push_back(handler);
    }
    static void RemoveAfterConflictsResolvedHandler(SaveHandler handler) {
        Remove(Common().afterConflictsResolved, handler);
    }
    static void AddSaveSuccessHandler(SaveHandler handler) { Common().saveSuccess.push_back(handler); }
    static void RemoveSaveSuccessHandler(SaveHandler handler) { Remove(Common().saveSuccess, handler); }

    static bool IsThereAnyLoadHandler() { return AnyLives(Common().load); }
    static bool IsThereAnySaveHandler() { return AnyLives(Common().save); }
    static bool IsThereAnyModifySaveHandler() { return AnyLives(Common().modifySave); }
    static bool IsThereAnyResolveConflictHandler() { return AnyLives(Common().resolveConflict); }
    static bool IsThereAnyAfterConflictsResolvedHandler() { return AnyLives(Common().afterConflictsResolved); }
    static bool IsThereAnySaveSuccessHandler() { return AnyLives(Common().saveSuccess); }

    // Reads the file and calls the load handlers. The Save functions do nothing until this has happened.
    static void Load();
    static bool SaveImmediate(bool canResolveConflicts = true);
    static bool Save(bool canResolveConflicts = true) { return SaveImmediate(canResolveConflicts); }
    // Saves once at the end of the frame, even if it is called several times. Uses `canResolveConflicts` of the first
    // call.
    static bool SaveDelayed(bool canResolveConflicts = true);
    static std::uint32_t GetCRC(std::string_view name) { return QVPropertyList::GetCRC(name); }

    // Files of another client version are not read. QVSaveMethodEncrypted explains the rules for key and file name.
    QVPropertyStore(std::string_view key, int clientVersion, std::string outputFileName);
    ~QVPropertyStore() override { Shutdown(); }
    // Cancels a delayed save. If this is the current store, also removes all handlers except those that are called
    // after conflicts have been resolved. Load() and Save() then do nothing until another store is created.
    void Shutdown();

    bool IsLoaded() const { return m_isLoaded; }
    // False while the store calls its load, save or conflict handlers. During these calls, the store neither saves nor
    // loads.
    bool CanSave() const { return !m_isBusy; }
    // Clears the values in memory, and calls the load handlers as if there were no file. The static Save functions do
    // nothing until the next load.
    void Reset();

    QVPropertyList& ActiveProperties() { return m_activeProperties; }
    std::string GetPropertyValue(std::string_view key) const { return m_activeProperties.AsString(key); }
    void AddProperty(std::string_view key, const auto& value) { m_activeProperties.AddProperty(key, value); }
    bool RemoveProperty(std::string_view key) { return m_activeProperties.RemoveProperty(key); }

    const std::string& GetSaveIdentifier() const { return m_activeSaveIdentifier; }
    void LoadFromIdentifier(std::string identifier);
    void ClearSaveIdentifier() { LoadFromIdentifier(std::string(defaultSaveIdentifier)); }
    std::vector<std::string> GetAllSaveIdentifiers() const { return m_propertyFileStorage->GetAllSaveIdentifiers(); }
    // Returns the identifier of the save with the highest version, or the first one if none has a version.
    std::string GetLastSaveIdentifier() const { return GetLastSaveIdentifier(GetAllSaveIdentifiers()); }
    std::string GetLastSaveIdentifier(std::span<const std::string> identifiers) const;
    // Returns the time at which the save was written, in ticks. If the save itself doesn't contain the time, returns
    // the time of the file.
    std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const;

    // Returns the values of any save, without calling the load handlers. For the active save, returns the values in
    // memory.
    QVPropertyList GetPropertyListFromSave(std::string_view identifier) const;
    std::string GetPropertyValueFromSave(std::string_view identifier, std::string_view key) const {
        return GetPropertyListFromSave(identifier).AsString(key);
    }
    bool TrySetPropertyValueOnSave(std::string_view identifier, std::string_view key, std::string_view value);

    // The Wipe functions delete files, but not the values in memory.
    void WipeSaveFile() { WipeSaveFile(m_activeSaveIdentifier); }
    void WipeSaveFile(std::string_view identifier) { m_propertyFileStorage->WipeSaveFile(identifier); }
    void WipeAllSaveFiles() { m_propertyFileStorage->WipeAllSaveFiles(); }

private:
    // Handlers can be added before any store exists, so they are kept outside the store.
    struct Handlers {
        std::vector<LoadHandler> load;
        std::vector<SaveHandler> save, afterConflictsResolved, saveSuccess;
        std::vector<ModifySaveHandler> modifySave;
        std::vector<ResolveConflictHandler> resolveConflict;
    };
    struct CommonState : Handlers {
        QVPropertyStore* current = nullptr; // reset by the destructor of the store
    };
    static CommonState& Common() { return Shared<CommonState>(); }
    static QVPropertyStore* LoadedStore();
    // If the handler was added several times, removes only one of them.
    template <class Handler> static void Remove(std::vector<Handler>& handlers, const Handler& handler) {
        if (const auto found = std::ranges::find(handlers, handler); found != handlers.end()) handlers.erase(found);
    }
    static bool AnyLives(const auto& handlers) {
        return std::ranges::any_of(handlers, [](const auto& handler) { return bool(handler); });
    }

    void NotifyLoaded(bool isNewFile);
    bool SaveInternal(bool canResolveConflicts);
    bool ResolveConflicts();
    Routine SaveAtEndOfFrame(bool canResolveConflicts);
    // Reads the primary file, or the backup if that fails.
    std::optional<QVPropertyList> LoadPropertyData(std::string_view identifier) const;
    bool SavePropertyData(std::string_view identifier, const QVPropertyList& properties);

    std::unique_ptr<IQVSaveMethod> m_propertyFileStorage;
    int m_clientVersion;
    std::string m_activeSaveIdentifier{defaultSaveIdentifier};
    QVPropertyList m_activeProperties;
    bool m_isLoaded = false, m_isBusy = false;
    Ref<Running> m_delayedSave;
};

}

using Quovell::QVPropertyStore;
