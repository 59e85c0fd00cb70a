#include "devtools/server/DialogContent_VriskServerSelectionEntry.h"
#include "common/ui/buttons/ButtonState.h"
#include "devtools/displays/DebugCheckBox.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(DialogContent_VriskServerSelectionEntry);

void DialogContent_VriskServerSelectionEntry::Initialise(VriskServerInfo server) {
    m_serverInfo = std::move(server);
    m_textDisplay->SetText(m_serverInfo.id);
    m_isOnline->SetChecked(!m_serverInfo.offline);
}

void DialogContent_VriskServerSelectionEntry::SetHighlighted(bool highlighted) {
    m_buttonState->SetHighlight(highlighted);
}
