#include "menus/account/Dialog_PlayerID.h"
#include "engine/ui/Text.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/platform/plugins/NQPlugin.h"

REGISTER_TYPE(Dialog_PlayerID);

void Dialog_PlayerID::BeforeShow(const std::any&) { m_playerID->SetText(UserIdentification::PlayerID()); }

void Dialog_PlayerID::Trigger_Copy() { NQPlugin::CopyToClipboard(UserIdentification::PlayerID()); }
