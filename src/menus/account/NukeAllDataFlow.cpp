#include "menus/account/NukeAllDataFlow.h"
#include "common/Quitting.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "services/server/Account.h"
#include "services/server/VriskServer.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/ScreenBlockController.h"

namespace {

using Notice = DialogContent_GeneralInfo::Type;

RoutineOf<bool> DeleteEverything() {
    const ScreenBlockController::Block block;
    const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
    co_await server->Login();
    if (server->ConnectionStatus() != VriskServer::ConnectStatus::Connected) co_return false;
    // The server keeps the account of a banned player, so only delete the local save.
    Account& account = server->PlayerAccount();
    if (!account.IsBanned() && !co_await account.DeleteServerAccount()) co_return false;

    using enum PropertyStore::State;
    co_await Until([] { return PropertyStore::GetState() != Saving && PropertyStore::GetState() != Loading; });
    // Delete the old saves before an empty save is written. They must be gone even if that write fails.
    SaveFile::DeleteCopies();
    CloudSave::DeleteKeptSave();
    const std::string save = Files::Target(SaveFile::Path());
    if (const Result<> deleted = Files::Delete(save); !deleted) QVOutput::LogError(deleted.error());
    PropertyStore::ProcessSaveString("");
    PropertyStore::PermanentDisablePropertyStore();
    co_return true;
}

}

Routine NukeAllDataFlow::NukeAllData() {
    if (!co_await DeleteEverything()) {
        DialogContent_GeneralInfo::Display(Notice::DeleteAccountFailedNoConnection);
        co_return;
    }
    const Ref<DialogRoot> notice = DialogContent_GeneralInfo::Display(Notice::DeleteAccountComplete);
    co_await Until([&] { return !notice || !notice->IsShowing(); });
    Quitting::QuitApplication();
}
