#pragma once
#include "core/Engine.h"

// Tells the player about a newer version of the game, once for each version. Never during a run or over another dialog.
namespace AppUpdateNotificationHandler {

inline constexpr std::string_view UpdateDialogDisplayedVersionId = "version_update_displayed";

// Ends when the player has closed the dialog, or at once if there is no newer version to announce.
Routine DisplayUpdateDialogIfRequired();

}
