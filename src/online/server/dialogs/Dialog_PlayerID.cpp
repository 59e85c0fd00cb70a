#include "online/server/dialogs/Dialog_PlayerID.h"
#include "engine/ui/Text.h"
#include "online/platform/identity/UserIdentification.h"
#include "online/platform/plugins/NQPlugin.h"

REGISTER_TYPE(Dialog_PlayerID);

void Dialog_PlayerID::BeforeShow(const std::any&) { m_playerID->SetText(UserIdentification::PlayerID()); }

void Dialog_PlayerID::Trigger_Copy() { NQPlugin::CopyToClipboard(UserIdentification::PlayerID()); }
