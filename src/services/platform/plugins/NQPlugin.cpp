#include "services/platform/plugins/NQPlugin.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/io/Folders.h"
#include "engine/io/Urls.h"
#include "services/platform/ServiceSettings.h"

std::string NQPlugin::GetInternalStoragePath() { return Folders::Data(); }

void NQPlugin::CopyToClipboard(std::string_view text) { Device::SetClipboard(std::string(text)); }

void NQCrossPromotion::OpenAppStore(std::string_view appID) {
    const std::string page = fmt::format("{}app/id{}?mt=8", ServiceSettings::storePage(), Urls::EscapePart(appID));
    if (const Result<> opened = Device::OpenAddress(page); !opened) QVOutput::LogWarning(opened.error());
}
