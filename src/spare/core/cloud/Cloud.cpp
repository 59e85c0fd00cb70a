/*
 * Carries property values between the current save and a key-value cloud store, in both
 * directions, by hooking into the loading and saving of QVPropertyStore. Values from the cloud are
 * first collected in m_changedCloudKeys, after a load, a reported change or a request. During the
 * next save, ModifySaveHandler takes them over and empties the map, which allows
 * SaveSuccessHandler to send the save's values to the cloud. A tick count serves as the version of
 * a save and is stored as a property named after the save's identifier. Until Initialise has run,
 * the routines wait in IsReady.
 */
#include "spare/core/cloud/Cloud.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Date.h"

namespace QVCloud {
namespace {

Plugin::Cloud& Remote() { return Plugin::Cloud::NativePluginInstance(); }

}

REGISTER_TYPE(Cloud);

QVPropertyStore& Cloud::Store() { return *ProcessManager::GetSystem<QVPropertyStore>(); }

// A save's version has the key CloudKey(id, id), as if the identifier were a property name.
std::string Cloud::CloudKey(std::string_view identifier, std::string_view name) {
    return fmt::format("{}{}", identifier, QVPropertyList::GetCRC(name));
}

bool Cloud::IsReady() const { return m_isInitialised && ProcessManager::IsSystemValid<QVPropertyStore>(); }

void Cloud::OnCreate() {
    if (Remote().cloudObject) return;
    // Set this before connecting, because the plug-in's CloudDidChange calls OnCloudChange through
    // it.
    Remote().cloudObject = this;
    Remote().InitializeWithGameObjectName(Name(), m_useGamePlayerID);
    Remote().SetSynchronisationCooldown(m_synchronisationCooldownSeconds);
    if (m_useFindGameObject) Remote().OnConnect() += Bind<&Cloud::Native_CloudDidChange>(this);
    if (m_registerSelfOnAwake) ProcessManager::RegisterSystem(this);
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Cloud::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Cloud::Shutdown>(this));
}

void Cloud::Initialise() {
    // A repeated call must not add the handlers twice.
    if (std::exchange(m_isInitialised, true)) return;
    QVPropertyStore::AddLoadHandler(Bind<&Cloud::OnPropertyStoreLoad>(this), /*callIfLoaded=*/true);
    QVPropertyStore::AddAfterConflictsResolvedHandler(Bind<&Cloud::OnPropertyStoreSave>(this));
    QVPropertyStore::AddModifySaveHandler(Bind<&Cloud::ModifySaveHandler>(this));
    QVPropertyStore::AddSaveSuccessHandler(Bind<&Cloud::SaveSuccessHandler>(this));
}

void Cloud::Shutdown() {
    // Comes before the check, because OnCreate adds this listener whether or not Initialise has
    // run.
    Remote().OnConnect() -= Bind<&Cloud::Native_CloudDidChange>(this);
    if (!std::exchange(m_isInitialised, false)) return;
    QVPropertyStore::RemoveLoadHandler(Bind<&Cloud::OnPropertyStoreLoad>(this));
    QVPropertyStore::RemoveAfterConflictsResolvedHandler(Bind<&Cloud::OnPropertyStoreSave>(this));
    QVPropertyStore::RemoveModifySaveHandler(Bind<&Cloud::ModifySaveHandler>(this));
    QVPropertyStore::RemoveSaveSuccessHandler(Bind<&Cloud::SaveSuccessHandler>(this));
    StopRoutines();
}

// A key that the cloud lacks is noted with an empty text. That also makes IsDirty true, until
// ModifySaveHandler clears the map.
void Cloud::NoteChanged(const std::string& key) { m_changedCloudKeys[key] = Remote().StringForKey(key); }

void Cloud::OnPropertyStoreLoad(QVPropertyList& properties, bool) {
    const std::string& id = Store().GetSaveIdentifier();
    Remote().SetStringForKey(properties.AsString(id, engine::ToText(DateTime::LocalNow().Ticks())), CloudKey(id, id));
    // Lets the version travel like the synchronised properties.
    m_keysToSync.insert(id);
    // Skip properties without a name, because m_keysToSync contains the default save's identifier, which is empty.
    for (const QVPropertyList::Property& property : properties.Properties())
        if (!property.name.empty() && m_keysToSync.contains(property.name)) NoteChanged(CloudKey(id, property.name));
}

void Cloud::OnPropertyStoreSave(QVPropertyList& properties) {
    properties.AddProperty(Store().GetSaveIdentifier(), DateTime::LocalNow().Ticks());
}

bool Cloud::ModifySaveHandler(QVPropertyList& properties, bool& conflictsResolved) {
    if (m_cacheChangedSave || !IsDirty()) return false;
    bool changed = false;
    for (const std::string& name : m_keysToSync) {
        const auto cloud = m_changedCloudKeys.find(CloudKey(Store().GetSaveIdentifier(), name));
        // An empty text means that the cloud has no value, so the local one stays and
        // SaveSuccessHandler can send it.
        if (cloud == m_changedCloudKeys.end() || cloud->second.empty()) continue;
        if (!properties.PropertyValid(name) || properties.AsString(name) == cloud->second) continue;
        properties.AddProperty(name, cloud->second);
        changed = true;
    }
    if (std::exchange(m_cacheChangedVersion, false)) conflictsResolved = true;
    // Ends the dirty state. Otherwise SaveSuccessHandler would return early and copy nothing to
    // the cloud.
    m_changedCloudKeys.clear();
    return changed;
}

void Cloud::SaveSuccessHandler(QVPropertyList& properties) {
    // Changes noted since ModifySaveHandler ran are not in this save yet, and sending it would
    // overwrite them in the cloud.
    if (IsDirty()) return;
    for (const std::string& name : m_keysToSync)
        if (const QVPropertyList::Property* property = properties.GetProperty(name))
            Remote().SetStringForKey(property->value, CloudKey(Store().GetSaveIdentifier(), name));
    m_synchronised = Remote().Synchronize();
}

void Cloud::MarkPropertyStoreToSynchronize() {
    for (const std::string& name : m_keysToSync) NoteChanged(CloudKey(Store().GetSaveIdentifier(), name));
}

void Cloud::SyncPropertyValueFromSave(std::string_view identifier, std::string_view name) {
    Remote().SetStringForKey(Store().GetPropertyValueFromSave(identifier, name), CloudKey(identifier, name));
    m_synchronised = Remote().Synchronize();
}

std::vector<std::string> Cloud::GetAllSaveIdentifiers(std::string_view name) {
    std::vector<std::string> all = Store().GetAllSaveIdentifiers();
    // With an empty identifier, the key is just the hash. If that is 4711, the cloud key
    // "slotB4711" yields the save "slotB".
    const std::string hash = CloudKey("", name);
    for (const std::string& key : Remote().RetrieveAllCloudKeys()) {
        if (!key.ends_with(hash)) continue;
        const std::string identifier = key.substr(0, key.size() - hash.size());
        if (!std::ranges::count(all, identifier)) all.push_back(identifier);
    }
    return all;
}

Routine Cloud::SyncAllSaveIdentifiers(std::string name) {
    co_await Until([this] { return IsReady(); });
    // One save works in both directions: it takes over the cloud's values, then sends the result
    // back.
    const auto syncLoadedSave = [this] {
        MarkPropertyStoreToSynchronize();
        QVPropertyStore::SaveImmediate();
    };
    syncLoadedSave(); // save first, because LoadFromIdentifier drops unsaved changes
    for (const std::string& identifier : GetAllSaveIdentifiers(name)) {
        Store().LoadFromIdentifier(identifier);
        syncLoadedSave();
    }
}

void Cloud::ResetData(std::string_view identifier) {
    if (identifier.empty()) {
        // The keys come as a separate vector, so removing entries doesn't disturb the loop.
        for (const std::string& key : Remote().RetrieveAllCloudKeys()) Remote().RemoveForKey(key);
        return;
    }
    // Don't delete the keys by their prefix: the prefix "1" of save "1" also fits the keys of save "12".
    Remote().RemoveForKey(CloudKey(identifier, identifier));
    // The cloud may hold synchronised properties that the local save lacks, so the loop over the
    // save's properties isn't enough.
    for (const std::string& name : m_keysToSync) Remote().RemoveForKey(CloudKey(identifier, name));
    const QVPropertyList save = Store().GetPropertyListFromSave(identifier);
    for (const QVPropertyList::Property& property : save.Properties())
        Remote().RemoveForKey(fmt::format("{}{}", identifier, property.nameCRC));
}

// The delayed path copies the message, because the text behind a string_view may be gone by the
// next frame.
void Cloud::Native_CloudDidChange(std::string_view message) {
    if (m_useFindGameObject) Remote().CloudDidChange(message);
    else StartRoutine(PassOnInNextFrame(std::string(message)));
}

Routine Cloud::PassOnInNextFrame(std::string message) {
    co_await NextFrame();
    Remote().CloudDidChange(message);
}

void Cloud::OnCloudChange(std::vector<std::string> changedKeys, ChangeReason reason) {
    StartRoutine(TakeChange(std::move(changedKeys), reason));
}

// Takes the keys by value, because the routine may wait long after its caller has returned.
Routine Cloud::TakeChange(std::vector<std::string> changedKeys, ChangeReason reason) {
    co_await Until([this] { return IsReady(); });
    for (const std::string& key : changedKeys) NoteChanged(key);

    const std::string& id = Store().GetSaveIdentifier();
    m_keysToSync.insert(id);
    // A missing version counts as 0. With 500 here and 800 in the cloud, the next
    // ModifySaveHandler that takes changes reports the conflict as resolved.
    const std::int64_t local = Store().TryGetSaveVersion(id).value_or(0);
    const std::int64_t cloud = ParseNumber<std::int64_t>(Remote().StringForKey(CloudKey(id, id))).value_or(0);
    if (local < cloud) m_cacheChangedVersion = true;
    // Copies the map, so that LastChange keeps the keys after a save has cleared it. Earlier
    // changes that are still waiting are included.
    m_lastChange = {reason, local, cloud, m_changedCloudKeys};
}

}
