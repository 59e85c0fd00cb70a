#pragma once
#include "core/collections/OrderedMap.h"
#include "core/events/FastAction.h"

namespace QVCloud {

ENUMERATION(ChangeReason, ServerChange, InitialSyncChange, QuotaViolationChange, AccountChange)

namespace Plugin {

// A message from the cloud store to the game. Lists the keys whose values have changed in the cloud, for example
// because another device has saved.
struct UserInfo {
    ChangeReason NSUbiquitousKeyValueStoreChangeReasonKey = ChangeReason::ServerChange;
    std::vector<std::string> NSUbiquitousKeyValueStoreChangedKeysKey;

    DESCRIBE(UserInfo, void, NSUbiquitousKeyValueStoreChangeReasonKey, NSUbiquitousKeyValueStoreChangedKeysKey)
};

// Stands in for the platform's key-value cloud store. Keeps the values in memory, until the program ends.
class Cloud {
public:
    static Cloud& NativePluginInstance() { return Shared<Cloud>(); }

    std::vector<std::string> RetrieveAllCloudKeys() const;
    std::string StringForKey(std::string_view key) const; // empty for an unknown key
    float FloatForKey(std::string_view key) const;
    int IntForKey(std::string_view key) const;
    bool BoolForKey(std::string_view key) const; // true for an unknown key
    void SetStringForKey(std::string value, std::string_view key) { m_cloudProperties[key] = std::move(value); }
    void SetFloatForKey(float value, std::string_view key);
    void SetIntForKey(int value, std::string_view key);
    void SetBoolForKey(bool value, std::string_view key);
    void RemoveForKey(std::string_view key) { m_cloudProperties.erase(key); }

    // Despite the function's name, its listeners are called when values in the cloud have changed. They get the changed
    // keys as a JSON text.
    FastAction<std::string_view>& OnConnect() { return m_onConnect; }

    Ref<Component> cloudObject; // the Cloud component that uses this store; a second Cloud component does nothing

private:
    OrderedMap<std::string, std::string> m_cloudProperties;
    FastAction<std::string_view> m_onConnect;
};

}
}
