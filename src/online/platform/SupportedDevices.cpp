/*
 * Sorts the device by memory first, then by graphics version, processors and shader level.
 */
#include "online/platform/SupportedDevices.h"
#include "engine/device/Device.h"

SupportedDevices::android SupportedDevices::DetectAndroidType() {
    const int megabytes = Device::memory();
    if (megabytes < 300) return android::ultraLowEnd;

    const std::string& graphics = Device::graphicsVersion();
    const bool hasNewGraphics = graphics.contains("3.1") || graphics.contains("3.2");
    // All three conditions must hold: 3000 megabytes and 8 processors with graphics version 3.0
    // give midEnd at best, or lowEnd if the shader level is below 21.
    if (Device::processors() >= 4 && megabytes > 2000 && hasNewGraphics) return android::highEnd;
    return Device::shaderLevel() < 21 || megabytes <= 1536 ? android::lowEnd : android::midEnd;
}
