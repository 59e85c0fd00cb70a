#pragma once
#include "core/properties/QVPropertyStore.h"
#include "spare/core/cloud/CloudPlugin.h"

namespace QVCloud {

// Mirrors chosen properties of the QVPropertyStore into the platform's key-value cloud, and takes values that have
// changed there into the next save. It waits for the action `Initialise`, so it belongs into the first scene.
// A property's cloud key is the save identifier and the hash of its name. The one that is named like the identifier
// holds the time of the save, as its version.
class Cloud : public Component, public ISystem {
public:
    using Changes = OrderedMap<std::string, std::string>; // by cloud key
    struct CloudChangeInformation {
        ChangeReason changeReason;
        std::int64_t localVersion, cloudVersion;
        Changes changedKeys;
    };

    void AddPropertyKeyToSync(std::string name) { m_keysToSync.insert(std::move(name)); }
    // Whether values from the cloud wait for the next save. Until then none goes up.
    bool IsDirty() const { return !m_changedCloudKeys.empty(); }
    const std::optional<CloudChangeInformation>& LastChange() const { return m_lastChange; }

    // The next save takes all mirrored values from the cloud.
    void MarkPropertyStoreToSynchronize();
    void SyncPropertyValueFromSave(std::string_view identifier, std::string_view name);
    // Does so for every save of the device, and every one that has this property in the cloud.
    Routine SyncAllSaveIdentifiers(std::string name);
    // Takes one save's values out of the cloud.
    void ResetData() { ResetData(Store().GetSaveIdentifier()); }
    void ResetData(std::string_view identifier);

    void Native_CloudDidChange(std::string_view message);

protected:
    void OnCreate() override;

private:
    static QVPropertyStore& Store();
    static std::string CloudKey(std::string_view identifier, std::string_view name);
    static std::vector<std::string> GetAllSaveIdentifiers(std::string_view name);
    bool IsReady() const;

    void Initialise();
    void Shutdown();
    void OnPropertyStoreLoad(QVPropertyList& properties, bool isNewFile);
    void OnPropertyStoreSave(QVPropertyList& properties);
    bool ModifySaveHandler(QVPropertyList& properties, bool& conflictsResolved);
    void SaveSuccessHandler(QVPropertyList& properties);
    Routine OnCloudChange(Plugin::UserInfo change);
    void NoteChanged(const std::string& key);

    bool m_registerSelfOnAwake = false;
    bool m_useFindGameObject = true; // or a message waits for the next frame

    std::set<std::string> m_keysToSync;
    Changes m_changedCloudKeys;
    std::optional<CloudChangeInformation> m_lastChange;
    bool m_cacheChangedVersion = false; // the cloud's copy is the newer
    bool m_isInitialised = false;

    DESCRIBE(Cloud, Component, m_registerSelfOnAwake, m_useFindGameObject, Native_CloudDidChange)
};

}
