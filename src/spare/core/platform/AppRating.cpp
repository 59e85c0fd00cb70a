/*
 * Answers rating requests by logging that the platform doesn't support them. The plugin logs its
 * reason once when it is constructed and again for each request, as a warning here because
 * `warning` is true.
 */
#include "spare/core/platform/AppRating.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"

namespace Quovell {
namespace {

struct InstalledRating {
    AppRatingPluginUnsupported plugin{
        fmt::format("App Rating is not supported in platform {}.", Device::platformName()), true};
};

}

AppRatingPluginUnsupported::AppRatingPluginUnsupported(std::string reason, bool warning)
    : m_unsupportedReason(std::move(reason)), m_warning(warning) {
    Report();
}

void AppRatingPluginUnsupported::Report() const {
    if (m_warning) QVOutput::LogWarning(m_unsupportedReason);
    else QVOutput::LogError(m_unsupportedReason);
}

void AppRating::RequestReview() { Shared<InstalledRating>().plugin.RequestReview(); }

}
