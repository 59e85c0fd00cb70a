/*
 * Answers the device queries that need the engine: the name of the system, and native units
 * converted to pixels of the screen's height.
 */
#include "core/platform/QVCoreNativeBridge.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include <cmath>

namespace Quovell {

std::string QVCoreNativeBridge::GetDeviceOS() const { return engine::Device::system(); }

int QVCoreNativeBridge::GetPixelsFromNativeUnitDistance(float distance) const {
    return int(std::lround(distance * EditorScreenPixelsConversionRatio * float(engine::Screen::Height()) /
                           EditorReferenceResolutionHeight));
}

}
