/*
 * Fills the platform's name into the error that both plugin methods share.
 */
#include "core/logging/QVOutputPlugin.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"

void Quovell::QVOutputPluginUnsupported::Refuse() {
    QVOutput::LogError("Native logging is not supported in platform {}.", Device::platformName());
}
