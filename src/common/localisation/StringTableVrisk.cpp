/*
 * Ties the cached texts to the version that Device reports.
 */
#include "common/localisation/StringTableVrisk.h"
#include "engine/device/Device.h"

REGISTER_TYPE(StringTableVrisk);

std::string_view StringTableVrisk::GetClientVersion() const { return Device::version(); }
