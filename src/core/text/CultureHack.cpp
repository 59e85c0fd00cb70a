#include "core/text/CultureHack.h"
#include "core/Engine.h"
#include "core/logging/QVOutput.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"

namespace CultureHack {
namespace {

struct DeviceCulture {
    const CultureInfo info{Device::language(), Device::country()};
};

// Our formatters know no other culture, so there is nothing to switch.
void FixCulture() {
    const CultureInfo& original = OriginalCultureInfo();
    QVOutput::Log("The device's culture is {} ({}); numbers and dates use en-US.", original.language, original.country);
}
const StartupTask fixCulture(StartupTask::BeforeFirstScene, &FixCulture);

}

const CultureInfo& OriginalCultureInfo() { return Shared<DeviceCulture>().info; }

}
