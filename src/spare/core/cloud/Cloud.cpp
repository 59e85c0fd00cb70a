#include "spare/core/cloud/Cloud.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Date.h"

namespace QVCloud {
namespace {

Plugin::Cloud& Remote() { return Plugin::Cloud::NativePluginInstance(); }

}

REGISTER_TYPE(Cloud);

QVPropertyStore& Cloud::Store() { return *ProcessManager::GetSystem<QVPropertyStore>(); }

std::string Cloud::CloudKey(std::string_view identifier, std::string_view name) {
    return fmt::format("{}{}", identifier, QVPropertyList::GetCRC(name));
}

bool Cloud::IsReady() const { return m_isInitialised && ProcessManager::IsSystemValid<QVPropertyStore>(); }

void Cloud::OnCreate() {
    if (Remote().cloudObject) return;
    Remote().cloudObject = this;
    if (m_useFindGameObject) Remote().OnConnect() += Bind<&Cloud::Native_CloudDidChange>(this);
    if (m_registerSelfOnAwake) ProcessManager::RegisterSystem(this);
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Cloud::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Cloud::Shutdown>(this));
}

void Cloud::Initialise() {
    if (std::exchange(m_isInitialised, true)) return;
    QVPropertyStore::AddLoadHandler(Bind<&Cloud::OnPropertyStoreLoad>(this), /*callIfLoaded=*/true);
    QVPropertyStore::AddAfterConflictsResolvedHandler(Bind<&Cloud::OnPropertyStoreSave>(this));
    QVPropertyStore::AddModifySaveHandler(Bind<&Cloud::ModifySaveHandler>(this));
    QVPropertyStore::AddSaveSuccessHandler(Bind<&Cloud::SaveSuccessHandler>(this));
}

void Cloud::Shutdown() {
    Remote().OnConnect() -= Bind<&Cloud::Native_CloudDidChange>(this);
    if (!std::exchange(m_isInitialised, false)) return;
    QVPropertyStore::RemoveLoadHandler(Bind<&Cloud::OnPropertyStoreLoad>(this));
    QVPropertyStore::RemoveAfterConflictsResolvedHandler(Bind<&Cloud::OnPropertyStoreSave>(this));
    QVPropertyStore::RemoveModifySaveHandler(Bind<&Cloud::ModifySaveHandler>(this));
    QVPropertyStore::RemoveSaveSuccessHandler(Bind<&Cloud::SaveSuccessHandler>(this));
    StopRoutines();
}

void Cloud::NoteChanged(const std::string& key) { m_changedCloudKeys[key] = Remote().StringForKey(key); }

void Cloud::OnPropertyStoreLoad(QVPropertyList& properties, bool) {
    const std::string& id = Store().GetSaveIdentifier();
    Remote().SetStringForKey(properties.AsString(id, engine::ToText(DateTime::LocalNow().Ticks())), CloudKey(id, id));
    m_keysToSync.insert(id);
    for (const std::string& name : m_keysToSync)
        if (properties.PropertyValid(name)) NoteChanged(CloudKey(id, name));
}

void Cloud::OnPropertyStoreSave(QVPropertyList& properties) {
    properties.AddProperty(Store().GetSaveIdentifier(), DateTime::LocalNow().Ticks());
}

bool Cloud::ModifySaveHandler(QVPropertyList& properties, bool& conflictsResolved) {
    if (!IsDirty()) return false;
    bool changed = false;
    for (const std::string& name : m_keysToSync) {
        const auto cloud = m_changedCloudKeys.find(CloudKey(Store().GetSaveIdentifier(), name));
        if (cloud == m_changedCloudKeys.end() || cloud->second.empty()) continue;
        if (!properties.PropertyValid(name) || properties.AsString(name) == cloud->second) continue;
        properties.AddProperty(name, cloud->second);
        changed = true;
    }
    if (std::exchange(m_cacheChangedVersion, false)) conflictsResolved = true;
    m_changedCloudKeys.clear();
    return changed;
}

void Cloud::SaveSuccessHandler(QVPropertyList& properties) {
    if (IsDirty()) return;
    for (const std::string& name : m_keysToSync)
        if (properties.PropertyValid(name)) SyncPropertyValueFromSave(Store().GetSaveIdentifier(), name);
}

void Cloud::MarkPropertyStoreToSynchronize() {
    for (const std::string& name : m_keysToSync) NoteChanged(CloudKey(Store().GetSaveIdentifier(), name));
}

void Cloud::SyncPropertyValueFromSave(std::string_view identifier, std::string_view name) {
    Remote().SetStringForKey(Store().GetPropertyValueFromSave(identifier, name), CloudKey(identifier, name));
}

std::vector<std::string> Cloud::GetAllSaveIdentifiers(std::string_view name) {
    std::vector<std::string> all = Store().GetAllSaveIdentifiers();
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
    const std::string active = Store().GetSaveIdentifier();
    const auto syncLoadedSave = [this] {
        MarkPropertyStoreToSynchronize();
        QVPropertyStore::SaveImmediate();
    };
    syncLoadedSave(); // save first, because LoadFromIdentifier drops unsaved changes
    for (const std::string& identifier : GetAllSaveIdentifiers(name)) {
        Store().LoadFromIdentifier(identifier);
        syncLoadedSave();
    }
    if (Store().GetSaveIdentifier() != active) Store().LoadFromIdentifier(active);
}

// Deletes the save's keys one by one, not by their prefix: the prefix "1" of save "1" also fits the keys of save "12".
void Cloud::ResetData(std::string_view identifier) {
    Remote().RemoveForKey(CloudKey(identifier, identifier));
    for (const std::string& name : m_keysToSync) Remote().RemoveForKey(CloudKey(identifier, name));
    const QVPropertyList save = Store().GetPropertyListFromSave(identifier);
    for (const QVPropertyList::Property& property : save.Properties())
        Remote().RemoveForKey(fmt::format("{}{}", identifier, property.nameCRC));
}

void Cloud::Native_CloudDidChange(std::string_view message) {
    Result<Plugin::UserInfo> change = JSONRecord::Read<Plugin::UserInfo>(message);
    if (change) StartRoutine(OnCloudChange(std::move(*change)));
    else QVOutput::LogError("The cloud's change message can't be read. {}", change.error());
}

Routine Cloud::OnCloudChange(Plugin::UserInfo change) {
    if (!m_useFindGameObject) co_await NextFrame();
    co_await Until([this] { return IsReady(); });
    for (const std::string& key : change.NSUbiquitousKeyValueStoreChangedKeysKey) NoteChanged(key);

    const std::string& id = Store().GetSaveIdentifier();
    m_keysToSync.insert(id);
    const std::int64_t local = Store().TryGetSaveVersion(id).value_or(0);
    const std::int64_t cloud = ParseNumber<std::int64_t>(Remote().StringForKey(CloudKey(id, id))).value_or(0);
    if (local < cloud) m_cacheChangedVersion = true;
    m_lastChange = {change.NSUbiquitousKeyValueStoreChangeReasonKey, local, cloud, m_changedCloudKeys};
}

}
