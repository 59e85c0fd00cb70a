#include "meta/progression/XpSystem.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"

REGISTER_TYPE(XpSystem);

void XpSystem::OnStart() { LoadEvent::RegisterInterest(this, &XpSystem::Event_OnGameDataLoaded); }
