#pragma once
#include "core/collections/OrderedMap.h"
#include "core/events/FastAction.h"

namespace QVCloud {

ENUMERATION(ChangeReason, ServerChange, InitialSyncChange, QuotaViolationChange, AccountChange)

// Gets the changes that a cloud store reports.
class ICloud {
public:
    virtual ~ICloud() = default;
    virtual void Native_CloudDidChange(std::string_view message) = 0;
    virtual void OnCloudChange(std::vector<std::string> changedKeys, ChangeReason reason) = 0;
};

namespace Plugin {

// A message from the cloud store to the game. Lists the keys whose values have changed in the cloud, for example
// because another device has saved.
struct UserInfo {
    ChangeReason NSUbiquitousKeyValueStoreChangeReasonKey = ChangeReason::ServerChange;
    std::vector<std::string> NSUbiquitousKeyValueStoreChangedKeysKey;

    DESCRIBE(UserInfo, void, NSUbiquitousKeyValueStoreChangeReasonKey, NSUbiquitousKeyValueStoreChangedKeysKey)
};

// The platform's key-value cloud store.
class Cloud {
public:
    // Returns the only plug-in, a Cloud_Editor.
    static Cloud& NativePluginInstance();
    virtual ~Cloud() = default;

    virtual void InitializeWithGameObjectName(std::string_view objectName, bool useGamePlayerID) = 0;
    virtual bool Synchronize() = 0;
    virtual std::vector<std::string> RetrieveAllCloudKeys() const = 0;
    virtual std::string StringForKey(std::string_view key) const = 0; // empty for an unknown key
    virtual void SetStringForKey(std::string value, std::string_view key) = 0;
    virtual float FloatForKey(std::string_view key) const = 0;
    virtual void SetFloatForKey(float value, std::string_view key) = 0;
    virtual int IntForKey(std::string_view key) const = 0;
    virtual void SetIntForKey(int value, std::string_view key) = 0;
    virtual bool BoolForKey(std::string_view key) const = 0;
    virtual void SetBoolForKey(bool value, std::string_view key) = 0;
    virtual void RemoveForKey(std::string_view key) = 0;
    // Takes a UserInfo as JSON text.
    virtual void CloudDidChange(std::string_view message) = 0;
    virtual void SetSynchronisationCooldown(float /*seconds*/) {}

    // Listeners are called when values in the cloud have changed. They get the message for CloudDidChange.
    FastAction<std::string_view>& OnConnect() { return m_onConnect; }

    Ref<ICloud> cloudObject; // the Cloud component that uses this store; a second Cloud component does nothing

private:
    FastAction<std::string_view> m_onConnect;
};

// A plug-in that does nothing.
class Cloud_Android : public Cloud {
public:
    void InitializeWithGameObjectName(std::string_view, bool) override {}
    bool Synchronize() override { return true; }
    std::vector<std::string> RetrieveAllCloudKeys() const override { return {}; }
    std::string StringForKey(std::string_view) const override { return {}; }
    void SetStringForKey(std::string, std::string_view) override {}
    float FloatForKey(std::string_view) const override { return 0; }
    void SetFloatForKey(float, std::string_view) override {}
    int IntForKey(std::string_view) const override { return 0; }
    void SetIntForKey(int, std::string_view) override {}
    bool BoolForKey(std::string_view) const override { return true; }
    void SetBoolForKey(bool, std::string_view) override {}
    void RemoveForKey(std::string_view) override {}
    void CloudDidChange(std::string_view) override {}
};

// Stands in for the platform's store. Keeps texts in memory until the program ends, but no numbers or bools.
class Cloud_Editor final : public Cloud_Android {
public:
    std::vector<std::string> RetrieveAllCloudKeys() const override;
    std::string StringForKey(std::string_view key) const override;
    void SetStringForKey(std::string value, std::string_view key) override {
        m_cloudProperties[key] = std::move(value);
    }
    void RemoveForKey(std::string_view key) override { m_cloudProperties.erase(key); }
    void CloudDidChange(std::string_view message) override;

private:
    OrderedMap<std::string, std::string> m_cloudProperties;
};

}
}
