/*
 * Registers the component and deactivates its button root on creation.
 */
#include "spare/menus/missions/MissionDebug.h"

REGISTER_TYPE(MissionDebug);

void MissionDebug::OnCreate() { m_buttonRoot->SetActive(false); }
