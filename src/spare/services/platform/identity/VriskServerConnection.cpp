/*
 * Registers both components and switches the display's objects by connection state.
 */
#include "spare/services/platform/identity/VriskServerConnection.h"

REGISTER_TYPE(VriskServerConnection);
REGISTER_TYPE(VriskServerGameDataSources);

// Several entries may share a state, and all their objects are then activated. Entries without an
// object are skipped.
void VriskServerConnection::ToggleState(UIStates state) {
    for (const ButtonStates& look : m_states)
        if (look.m_root) look.m_root->SetActive(look.m_uiState == state);
}
