/*
 * Signs up for the load event at start, with a handler that does nothing.
 */
#include "online/consent/AgeGateController.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"

REGISTER_TYPE(AgeGateController);

void AgeGateController::OnStart() { LoadEvent::RegisterInterest(this, &AgeGateController::Event_OnGameDataLoaded); }
