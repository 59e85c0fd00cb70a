#include "progression/XpSystem.h"
#include "app/LoadEvent.h"
#include "app/saves/ActiveProperties.h"

REGISTER_TYPE(XpSystem);

void XpSystem::OnStart() { LoadEvent::RegisterInterest(this, &XpSystem::Event_OnGameDataLoaded); }
