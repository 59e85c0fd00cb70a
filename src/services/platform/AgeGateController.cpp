/*
 * Registers Event_OnGameDataLoaded for the LoadEvent as soon as the controller starts.
 */
#include "services/platform/AgeGateController.h"
#include "app/LoadEvent.h"
#include "app/saves/ActiveProperties.h"

REGISTER_TYPE(AgeGateController);

void AgeGateController::OnStart() { LoadEvent::RegisterInterest(this, &AgeGateController::Event_OnGameDataLoaded); }
