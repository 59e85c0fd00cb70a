/*
 * Keeps the age button of the options page in step with the age gate: Refresh runs when the
 * component is enabled and on each PlayerDeclaredAge event, which Dialog_AgeGate raises in
 * DialogPopped.
 */
#include "services/consent/dialogs/AgeGateWidgets.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "services/consent/AgeGateController.h"

REGISTER_TYPE(SettingsAgeSetLogic);
REGISTER_TYPE(ShowDialogAgeGateChecker);
REGISTER_TYPE(AgeGatingDebugDisplay);

void SettingsAgeSetLogic::OnCreate() {
    EventDispatch::RegisterInterest("PlayerDeclaredAge", this, &SettingsAgeSetLogic::Refresh);
}

void SettingsAgeSetLogic::Refresh() const {
    const Ref<AgeGateController> gate = AgeGateController::Instance();
    // Without a controller, the button can't be pressed.
    GetObject().Get<QVButton>().SetInteractable(gate && gate->AgeGatingEnabled() && !gate->CooldownIsActive());
}
