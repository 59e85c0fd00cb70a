#pragma once
#include "core/systems/MonoSingleton.h"
#include "shell/device/SupportedDevices.h"

// Small components by which scenes suit themselves to the device.

// Takes its object away on a device that lacks the feature.
class FeatureGuard : public Component {
protected:
    void OnStart() override;

private:
    std::string m_featureToGuard;

    DESCRIBE(FeatureGuard, Component, m_featureToGuard)
};

// Takes its object away where no keys steer the runner.
class KeyboardGuard : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(KeyboardGuard, Component)
};

// For a binding or a button.
class ExecuteOn_SetActiveObjects : public Component {
public:
    void SetObjectsActive(bool active);

private:
    std::vector<Ref<Object>> m_gameObjects;

    DESCRIBE(ExecuteOn_SetActiveObjects, Component, m_gameObjects, SetObjectsActive)
};

class ShopRingSectionVisibility : public Component {
public:
    void Show(bool shown);

private:
    Ref<Object> m_gameObjectToDisable;

    DESCRIBE(ShopRingSectionVisibility, Component, m_gameObjectToDisable, Show)
};

// The device that an editor should pretend to be. The game itself goes by the settings of the Device.
class DeviceEmulation : public Component {
public:
    ENUMERATION(DeviceType, iOS, Android)

    bool Emulate() const { return m_emulateDevice; }
    DeviceType deviceType() const { return m_deviceType; }
    SupportedDevices::iOS iOSDevice() const { return m_iosDevice; }
    SupportedDevices::android androidDevice() const { return m_androidDevice; }

private:
    bool m_emulateDevice = false;
    DeviceType m_deviceType = DeviceType::iOS;
    SupportedDevices::iOS m_iosDevice = SupportedDevices::iOS::iFuture;
    SupportedDevices::android m_androidDevice = SupportedDevices::android::highEnd;

    DESCRIBE(DeviceEmulation, Component, m_emulateDevice, m_deviceType, m_iosDevice, m_androidDevice)
};

// These two have nothing to do on this platform.
class PerformanceThrottle : public MonoSingleton<PerformanceThrottle> {
    DESCRIBE(PerformanceThrottle, MonoSingleton<PerformanceThrottle>)
};

class StatusBarSetup : public Component {
    DESCRIBE(StatusBarSetup, Component)
};
