/*
 * Forwards access point calls to one shared plugin. If none has been set, Plugin() creates one
 * that refuses every call, so callers never handle a null plugin. Positions are mirrored for
 * Arabic before they reach the plugin.
 */
#include "spare/services/social/gamecenter/GameCenterAccessPoint.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"

namespace Quovell::GameCenter {

namespace {

// Swaps leading and trailing but keeps top and bottom.
AccessPointLocation Mirrored(AccessPointLocation location) {
    using enum AccessPointLocation;
    switch (location) {
    case TopLeading: return TopTrailing;
    case TopTrailing: return TopLeading;
    case BottomLeading: return BottomTrailing;
    case BottomTrailing: return BottomLeading;
    }
    // Reached only for a value outside the four cases; the top trailing corner is then the
    // fallback.
    QVOutput::LogError("GameCenterAccessPoint is missing a switch case for {}. Please extend the switch.",
                       int(location));
    return TopTrailing;
}

}

GameCenterAccessPointPluginUnsupported::GameCenterAccessPointPluginUnsupported(std::string reason, bool isSilent)
    : m_unsupportedReason(std::move(reason)), m_warning(isSilent) {
    // Reports the reason on creation as well. Unless silent, the first call without a plugin
    // therefore logs it twice: once here and once for the call itself.
    Refuse();
}

bool GameCenterAccessPointPluginUnsupported::Refuse() const {
    // m_warning holds the constructor's `isSilent`, so true suppresses the log.
    if (!m_warning) QVOutput::LogError(m_unsupportedReason);
    return false;
}

float GameCenterAccessPointPluginUnsupported::GetAccessPointFrame(Measure, Units) {
    Refuse();
    return -1;
}

void GameCenterAccessPoint::SetPlugin(std::unique_ptr<GameCenterAccessPointPlugin> plugin) {
    // Destroys the previous plugin, so references from Plugin() must not be kept. After setting
    // null, the next call creates the unsupported plugin again.
    Shared<GameCenterAccessPoint>().m_plugin = std::move(plugin);
}

GameCenterAccessPointPlugin& GameCenterAccessPoint::Plugin() {
    std::unique_ptr<GameCenterAccessPointPlugin>& plugin = Shared<GameCenterAccessPoint>().m_plugin;
    if (!plugin)
        plugin = std::make_unique<GameCenterAccessPointPluginUnsupported>(
            fmt::format("GameCenter access point is not supported in platform {}.", Device::platformName()),
            /*isSilent=*/false);
    return *plugin;
}

void GameCenterAccessPoint::ShowAccessPoint(AccessPointLocation location, bool showHighlights) {
    // In Arabic, TopLeading is passed on as TopTrailing. Trailing is the left there, so the button
    // stays at the top left, as in English.
    Plugin().ShowAccessPoint(Device::language() == "Arabic" ? Mirrored(location) : location, showHighlights);
}

}
