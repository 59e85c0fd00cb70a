#include "services/platform/identity/AppUpdateNotificationHandler.h"
#include "common/AppModes.h"
#include "common/VersionIdentifiers.h"
#include "core/time/VersionChecker.h"
#include "engine/io/Preferences.h"
#include "services/platform/identity/Dialog_AppUpdate.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"

Routine AppUpdateNotificationHandler::DisplayUpdateDialogIfRequired() {
    const GameData_UpdateDialog& tuning = ProcessManager::GetSystem<VriskServer>()->GetGameData().UpdateDialog();
    const std::string storeVersion = tuning.storeVersion;
    if (!tuning.IsUpdateDialogEnabled() || Preferences::GetText(UpdateDialogDisplayedVersionId) == storeVersion ||
        VersionChecker::IsVersionUpToDate(VersionIdentifiers::Version, storeVersion))
        co_return;

    co_await Until([] { return !DialogStack::IsDialogShown() && !AppModes::InGame(); });
    Preferences::SetText(UpdateDialogDisplayedVersionId, storeVersion);
    Dialog_AppUpdate::Display();
    co_await Until([] { return !Dialog_AppUpdate::IsShown(); });
}
