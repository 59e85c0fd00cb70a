#pragma once
#include "core/properties/IQVSaveMethod.h"
#include "core/properties/QVPropertyList.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// A small store of named values beside the game's main save, in one encrypted file for each save identifier. Its users
// write their values when a save begins and read them after a load. The boot makes it and the registry owns it; the
// static operations act on the one that was made last.
class QVPropertyStore : public PlainSystem {
public:
    using FileType = IQVSaveMethod::FileType;
    static constexpr std::string_view defaultSaveIdentifier = "";

    // Handlers are called in the order in which they were added. An error in one is logged, and the next is called.
    using LoadHandler = Callback<void(QVPropertyList& properties, bool isNewFile)>;
    using SaveHandler = Callback<void(QVPropertyList& properties)>;
    // The last one's answer says whether there are conflicts to resolve.
    using ModifySaveHandler = Callback<bool(QVPropertyList& properties, bool& conflictsResolved)>;
    using ResolveConflictHandler = Callback<void(QVPropertyList& properties, bool overrideData, bool& changesApplied)>;

    static void AddLoadHandler(LoadHandler handler, bool callIfLoaded);
    static void RemoveLoadHandler(LoadHandler handler) { std::erase(Common().load, handler); }
    static void AddSaveHandler(SaveHandler handler) { Common().save.push_back(handler); }
    static void RemoveSaveHandler(SaveHandler handler) { std::erase(Common().save, handler); }
    static void AddModifySaveHandler(ModifySaveHandler handler) { Common().modifySave.push_back(handler); }
    static void RemoveModifySaveHandler(ModifySaveHandler handler) { std::erase(Common().modifySave, handler); }
    static void AddResolveConflictHandler(ResolveConflictHandler handler) {
        Common().resolveConflict.push_back(handler);
    }
    static void RemoveResolveConflictHandler(ResolveConflictHandler handler) {
        std::erase(Common().resolveConflict, handler);
    }
    static void AddAfterConflictsResolvedHandler(SaveHandler handler) {
        Common().afterConflictsResolved.push_back(handler);
    }
    static void RemoveAfterConflictsResolvedHandler(SaveHandler handler) {
        std::erase(Common().afterConflictsResolved, handler);
    }
    static void AddSaveSuccessHandler(SaveHandler handler) { Common().saveSuccess.push_back(handler); }
    static void RemoveSaveSuccessHandler(SaveHandler handler) { std::erase(Common().saveSuccess, handler); }

    static bool IsThereAnyLoadHandler() { return AnyLives(Common().load); }
    static bool IsThereAnySaveHandler() { return AnyLives(Common().save); }
    static bool IsThereAnyModifySaveHandler() { return AnyLives(Common().modifySave); }
    static bool IsThereAnyResolveConflictHandler() { return AnyLives(Common().resolveConflict); }
    static bool IsThereAnyAfterConflictsResolvedHandler() { return AnyLives(Common().afterConflictsResolved); }
    static bool IsThereAnySaveSuccessHandler() { return AnyLives(Common().saveSuccess); }

    // The store counts as loaded only after the load handlers have run. Until then saves are refused.
    static void Load();
    static bool SaveImmediate(bool canResolveConflicts = true);
    static bool Save(bool canResolveConflicts = true) { return SaveImmediate(canResolveConflicts); }
    // One save at the end of the frame, however often it is asked for; the first request's flag counts.
    static bool SaveDelayed(bool canResolveConflicts = true);
    static std::uint32_t GetCRC(std::string_view name) { return QVPropertyList::GetCRC(name); }

    // Files of another client version are not read. QVSaveMethodEncrypted says what key and name must be like.
    QVPropertyStore(std::string_view key, int clientVersion, std::string outputFileName);
    ~QVPropertyStore() override { Shutdown(); }
    // Drops a save that is still to come. If this is the current store, there is none any more, and no handlers.
    void Shutdown();

    bool IsLoaded() const { return m_isLoaded; }
    // While a handler runs, further saves and loads are refused.
    bool CanSave() const { return !m_isBusy; }
    // Empties the values, as for a new file, until the next load. The files stay.
    void Reset();

    QVPropertyList& ActiveProperties() { return m_activeProperties; }
    std::string GetPropertyValue(std::string_view key) const { return m_activeProperties.AsString(key); }
    void AddProperty(std::string_view key, const auto& value) { m_activeProperties.AddProperty(key, value); }
    bool RemoveProperty(std::string_view key) { return m_activeProperties.RemoveProperty(key); }

    const std::string& GetSaveIdentifier() const { return m_activeSaveIdentifier; }
    void LoadFromIdentifier(std::string identifier);
    void ClearSaveIdentifier() { LoadFromIdentifier(std::string(defaultSaveIdentifier)); }
    std::vector<std::string> GetAllSaveIdentifiers() const { return m_propertyFileStorage->GetAllSaveIdentifiers(); }
    // The one with the highest version, or else the first.
    std::string GetLastSaveIdentifier() const { return GetLastSaveIdentifier(GetAllSaveIdentifiers()); }
    std::string GetLastSaveIdentifier(std::span<const std::string> identifiers) const;
    // The property that is named like the identifier, or else the time of its file.
    std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const;

    // The values of any identifier; those in memory for the active one. No handler runs.
    QVPropertyList GetPropertyListFromSave(std::string_view identifier) const;
    std::string GetPropertyValueFromSave(std::string_view identifier, std::string_view key) const {
        return GetPropertyListFromSave(identifier).AsString(key);
    }
    bool TrySetPropertyValueOnSave(std::string_view identifier, std::string_view key, std::string_view value);

    // These leave the values in memory alone.
    void WipeSaveFile() { WipeSaveFile(m_activeSaveIdentifier); }
    void WipeSaveFile(std::string_view identifier) { m_propertyFileStorage->WipeSaveFile(identifier); }
    void WipeAllSaveFiles() { m_propertyFileStorage->WipeAllSaveFiles(); }

private:
    // Handlers may come before any store does.
    struct Handlers {
        std::vector<LoadHandler> load;
        std::vector<SaveHandler> save, afterConflictsResolved, saveSuccess;
        std::vector<ModifySaveHandler> modifySave;
        std::vector<ResolveConflictHandler> resolveConflict;
    };
    struct CommonState : Handlers {
        QVPropertyStore* current = nullptr; // its destructor takes it out
    };
    static CommonState& Common() { return Shared<CommonState>(); }
    static QVPropertyStore* LoadedStore();
    static bool AnyLives(const auto& handlers) {
        return std::ranges::any_of(handlers, [](const auto& handler) { return bool(handler); });
    }

    void NotifyLoaded(bool isNewFile);
    bool SaveInternal(bool canResolveConflicts);
    bool ResolveConflicts();
    Routine SaveAtEndOfFrame(bool canResolveConflicts);
    // From the primary file, else from the backup.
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
