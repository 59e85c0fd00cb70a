/*
 * Implements the in-memory store and the way in for change messages, which are parsed from JSON
 * and handed to cloudObject.
 */
#include "spare/core/cloud/CloudPlugin.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"

namespace QVCloud::Plugin {

Cloud& Cloud::NativePluginInstance() { return Shared<Cloud_Editor>(); }

std::vector<std::string> Cloud_Editor::RetrieveAllCloudKeys() const {
    const auto keys = std::views::keys(m_cloudProperties);
    // Copies the keys, so that callers such as Cloud::ResetData can remove entries while they go
    // through the result.
    return {keys.begin(), keys.end()};
}

std::string Cloud_Editor::StringForKey(std::string_view key) const {
    return m_cloudProperties.contains(key) ? m_cloudProperties.at(key) : "";
}

void Cloud_Editor::CloudDidChange(std::string_view message) {
    Result<UserInfo> change = JSONRecord::Read<UserInfo>(message);
    // An unreadable message is logged and dropped, and cloudObject hears nothing of it.
    if (!change) return QVOutput::LogError("The cloud's change message can't be read. {}", change.error());
    cloudObject->OnCloudChange(std::move(change->NSUbiquitousKeyValueStoreChangedKeysKey),
                               change->NSUbiquitousKeyValueStoreChangeReasonKey);
}

}
