#pragma once
#include "core/systems/MonoSingleton.h"
#include "shell/device/SupportedDevices.h"

// Lets bindings and buttons activate or deactivate several objects at once.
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

// Tells a scene editor which phone to emulate. The game itself ignores this component.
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

// Does nothing: throttling is not implemented.
class PerformanceThrottle : public MonoSingleton<PerformanceThrottle> {
    DESCRIBE(PerformanceThrottle, MonoSingleton<PerformanceThrottle>)
};

// Does nothing. Reserved for devices with a status bar.
class StatusBarSetup : public Component {
    DESCRIBE(StatusBarSetup, Component)
};
