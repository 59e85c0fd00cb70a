#include "meta/progression/missions/cards/MissionDebug.h"

REGISTER_TYPE(MissionDebug);

void MissionDebug::OnCreate() { m_buttonRoot->SetActive(false); }
