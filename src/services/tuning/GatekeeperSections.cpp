#include "services/tuning/GatekeeperSections.h"
#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include <algorithm>

using namespace Quovell;

void GameData_AgeGate::UpdateData(const IJsonObject* data) {
    const auto* object = dynamic_cast<const JSONHashtable*>(data);
    if (!object) return;
    TryGetBool(*object, "enabled", enabled);
    TryGetBool(*object, "restricted_game_center", gameCenterRestricted);
    TryGetBool(*object, "restricted_google_play", googlePlayRestricted);
    TryGetBool(*object, "restricted_push_notifications", pushNotificationsRestricted);
    TryGetDouble(*object, "cooldown_mins", cooldownMinutes);
}

void GameData_Debug::UpdateData(const IJsonObject* data) {
    if (const auto* object = dynamic_cast<const JSONHashtable*>(data)) TryGetBool(*object, "enabled", enabled);
}

void GameData_UpdateDialog::UpdateData(const IJsonObject* data) {
    const auto* object = dynamic_cast<const JSONHashtable*>(data);
    if (!object) return;
    TryGetBool(*object, "enabled", m_enabled);
    TryGetStringArray(*object, "excluded_devices", m_excludedDevices);
    TryGetString(*object, "store_version_android", storeVersion);
}

bool GameData_UpdateDialog::IsUpdateDialogEnabled() const {
    return m_enabled && std::ranges::none_of(m_excludedDevices, [](const std::string& model) {
               return engine::EqualIgnoringCase(model, engine::Device::model());
           });
}
