#pragma once
#include "core/properties/QVPropertyStore.h"
#include "spare/core/cloud/CloudPlugin.h"

namespace QVCloud {

// Synchronises chosen properties of the QVPropertyStore with the platform's cloud store whenever the properties are
// saved. Must be in the first scene, so that it exists before the systems are initialised.
class Cloud : public Component, public ISystem, public ICloud {
public:
    using Changes = OrderedMap<std::string, std::string>; // maps each changed key of the cloud store to its new value
    struct CloudChangeInformation {
        ChangeReason changeReason;
        std::int64_t localVersion, cloudVersion;
        Changes changedKeys;
    };

    void AddPropertyKeyToSync(std::string name) { m_keysToSync.insert(std::move(name)); }
    // True while changed values in the cloud have not been copied to the QVPropertyStore. During this time, nothing is
    // copied to the cloud.
    bool IsDirty() const { return !m_changedCloudKeys.empty(); }
    const std::optional<CloudChangeInformation>& LastChange() const { return m_lastChange; }

    // True if the last copy to the cloud has succeeded.
    bool Synchronised() const { return m_synchronised; }
    bool ApplySaveChange() { return std::exchange(m_cacheChangedSave, false); }

    // When the QVPropertyStore is next saved, the cloud's values replace the local values of the synchronised
    // properties.
    void MarkPropertyStoreToSynchronize();
    void SyncPropertyValueFromSave(std::string_view identifier, std::string_view name);
    // Synchronises all saves with the cloud, even saves that exist only in the cloud. To find these, needs the `name`
    // of a synchronised property that every save contains. Afterwards, the last of these saves is the current one.
    Routine SyncAllSaveIdentifiers(std::string name);
    // Deletes the values of the current save from the cloud. For the default save, whose identifier is empty, deletes
    // the values of all saves.
    void ResetData() { ResetData(Store().GetSaveIdentifier()); }
    void ResetData(std::string_view identifier);

    void Native_CloudDidChange(std::string_view message) override;
    void OnCloudChange(std::vector<std::string> changedKeys, ChangeReason reason) override;

protected:
    void OnCreate() override;

private:
    static QVPropertyStore& Store();
    // Returns the save identifier, followed by the hash of the property's name.
    static std::string CloudKey(std::string_view identifier, std::string_view name);
    static std::vector<std::string> GetAllSaveIdentifiers(std::string_view name);
    bool IsReady() const;

    void Initialise();
    void Shutdown();
    void OnPropertyStoreLoad(QVPropertyList& properties, bool isNewFile);
    // Adds the current time to the save. The time shows later whether the save or the cloud is newer.
    void OnPropertyStoreSave(QVPropertyList& properties);
    bool ModifySaveHandler(QVPropertyList& properties, bool& conflictsResolved);
    void SaveSuccessHandler(QVPropertyList& properties);
    Routine PassOnInNextFrame(std::string message);
    Routine TakeChange(std::vector<std::string> changedKeys, ChangeReason reason);
    void NoteChanged(const std::string& key);

    bool m_useGamePlayerID = false;
    bool m_registerSelfOnAwake = false;
    // If true, this component listens for changes in the cloud. If false, native code must call Native_CloudDidChange
    // after each change.
    bool m_useFindGameObject = true;
    float m_synchronisationCooldownSeconds = 0;

    std::set<std::string> m_keysToSync;
    Changes m_changedCloudKeys;
    std::optional<CloudChangeInformation> m_lastChange;
    bool m_synchronised = false;
    bool m_cacheChangedSave = false;    // nothing sets it yet
    bool m_cacheChangedVersion = false; // true if the cloud's copy of the save is newer than the local save
    bool m_isInitialised = false;

    DESCRIBE(Cloud, Component, m_useGamePlayerID, m_registerSelfOnAwake, m_useFindGameObject,
             m_synchronisationCooldownSeconds, Native_CloudDidChange)
};

}
