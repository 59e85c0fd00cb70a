#pragma once
#include "core/collections/OrderedMap.h"
#include "core/events/FastAction.h"

namespace QVCloud {

ENUMERATION(ChangeReason, ServerChange, InitialSyncChange, QuotaViolationChange, AccountChange)

namespace Plugin {

// The message that values have changed on another device, as JSON.
struct UserInfo {
    ChangeReason NSUbiquitousKeyValueStoreChangeReasonKey = ChangeReason::ServerChange;
    std::vector<std::string> NSUbiquitousKeyValueStoreChangedKeysKey;

    DESCRIBE(UserInfo, void, NSUbiquitousKeyValueStoreChangeReasonKey, NSUbiquitousKeyValueStoreChangedKeysKey)
};

// The platform's key-value cloud store. Ours lies in memory, so it is always in step, and lasts as long as the program.
class Cloud {
public:
    static Cloud& NativePluginInstance() { return Shared<Cloud>(); }

    std::vector<std::string> RetrieveAllCloudKeys() const;
    std::string StringForKey(std::string_view key) const; // empty for an unknown one
    float FloatForKey(std::string_view key) const;
    int IntForKey(std::string_view key) const;
    bool BoolForKey(std::string_view key) const; // true for an unknown one
    void SetStringForKey(std::string value, std::string_view key) { m_cloudProperties[key] = std::move(value); }
    void SetFloatForKey(float value, std::string_view key);
    void SetIntForKey(int value, std::string_view key);
    void SetBoolForKey(bool value, std::string_view key);
    void RemoveForKey(std::string_view key) { m_cloudProperties.erase(key); }

    // Where the platform's change messages come in.
    FastAction<std::string_view>& OnConnect() { return m_onConnect; }

    Ref<Component> cloudObject; // the one component that it serves

private:
    OrderedMap<std::string, std::string> m_cloudProperties;
    FastAction<std::string_view> m_onConnect;
};

}
}
