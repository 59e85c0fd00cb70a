#pragma once
#include "core/Engine.h"

// Tells the player of a newer version of the game: once for each version, and never in a run or over another dialog.
namespace AppUpdateNotificationHandler {

inline constexpr std::string_view UpdateDialogDisplayedVersionId = "version_update_displayed";

// Ends when the player has closed the dialog; at once if there is nothing to tell.
Routine DisplayUpdateDialogIfRequired();

}
