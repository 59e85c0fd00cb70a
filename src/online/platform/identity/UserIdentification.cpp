#include "online/platform/identity/UserIdentification.h"

#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"

std::string UserIdentification::CurrentDeviceIdentifier() { return NewGuid(); }

const std::string& UserIdentification::Identifier::Read(std::string_view kind) const {
    if (!isReady) QVOutput::LogError("{} ID is still null or empty.", kind);
    return text;
}
