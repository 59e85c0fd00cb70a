#include "menus/account/Dialog_Account.h"
#include "common/localisation/StringTable.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/server/Account.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_Account);

namespace {

using State = Dialog_Account::State;

VriskServer& Server() { return *ProcessManager::GetSystem<VriskServer>(); }
State UnconnectedState() { return Device::networkReachable() ? State::NotConnected : State::Offline; }

std::string Labelled(Strings label, std::string_view value) {
    return fmt::format("{} {}", StringTable::GetString(label), value);
}

}

void Dialog_Account::BeforeShow(const std::any&) {
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &Dialog_Account::Event_VriskServerConnectionAttempt);
    switch (Server().ConnectionStatus()) {
    case VriskServer::ConnectStatus::Connected: SetState(State::Connected); break;
    case VriskServer::ConnectStatus::Connecting: SetState(State::Connecting); break;
    case VriskServer::ConnectStatus::NotConnected: SetState(UnconnectedState()); break;
    }
    StartWhileShown(WatchNetwork());
}

void Dialog_Account::AfterHide() { EventDispatch::UnregisterInterest("VriskServerConnectionAttempt", this); }

void Dialog_Account::SetState(State state) {
    m_state = state;
    for (const StateRoot& root : m_stateRoots)
        for (const Ref<Object> object : root.rootTransforms) object->SetActive(root.name == state);

    m_accountId->SetText(Server().GetLastKnownAccountId());
    m_deviceId->SetText(Labelled("ACCOUNT_DEVICE_ID"_text, UserIdentification::PlayerID()));
    m_lastBackup->SetText(Labelled("ACCOUNT_LAST_BACKUP"_text, Account::Current().Save().GetLocalDateTimeString()));
}

Routine Dialog_Account::WatchNetwork() {
    for (;; co_await NextFrame()) {
        const bool isUnconnected = m_state == State::Offline || m_state == State::NotConnected;
        if (isUnconnected && m_state != UnconnectedState()) SetState(UnconnectedState());
    }
}

void Dialog_Account::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    SetState(connection.Connected() ? State::Connected : UnconnectedState());
}

void Dialog_Account::Action_ConnectToVriskServer() {
    SetState(State::Connecting);
    StartWhileShown(Server().Login());
}

void Dialog_Account::Action_ShowPlayerID() { DialogStack::ShowDialog("Player ID Dialog"); }
