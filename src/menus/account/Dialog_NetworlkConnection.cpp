#include "menus/account/Dialog_NetworlkConnection.h"
#include "common/Quitting.h"
#include "engine/device/Device.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_NetworlkConnection);
REGISTER_TYPE(DialogContent_NetworlkConnection);

bool Dialog_NetworlkConnection::CanShow() { return DialogRoot::CanShow() && !Device::networkReachable(); }

void Dialog_NetworlkConnection::OnStart() {
    DialogRoot::OnStart();
    StartRoutine(ShowOnceOffline());
}

Routine Dialog_NetworlkConnection::ShowOnceOffline() {
    co_await Until([this] { return CanShow(); });
    DialogStack::HideDialog();
    DialogStack::ShowDialog(Identifier());
}

void DialogContent_NetworlkConnection::ExitApp() { Quitting::QuitApplication(); }
