#include "core/text/CultureHack.h"
#include "core/Engine.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"

namespace CultureHack {
namespace {

struct DeviceCulture {
    const CultureInfo info{Device::language(), Device::country()};
};

// Only writes the device's culture to the log. There is nothing to fix, because numbers and dates are always formatted
// in US English.
void FixCulture() {
    const CultureInfo& original = OriginalCultureInfo();
    LogInfo("The device's culture is {} ({}); numbers and dates use en-US.", original.language, original.country);
}
const StartupTask fixCulture(StartupTask::BeforeFirstScene, &FixCulture);

}

const CultureInfo& OriginalCultureInfo() { return Shared<DeviceCulture>().info; }

}
