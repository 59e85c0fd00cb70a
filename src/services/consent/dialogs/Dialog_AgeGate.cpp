/*
 * Asks for an age on a number pad and passes it to the AgeGateController. Display stores where the
 * question came from, and AgeKeypad_ContinuePressed later uses this to choose between AgeSetAtBoot
 * and AgeChanged. The callbacks in m_onAnswered close the dialog, not the code here.
 */
#include "services/consent/dialogs/Dialog_AgeGate.h"
#include "common/events/EventDispatch.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/widgets/NumberPad.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/consent/AgeGateController.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_AgeGate);

namespace {

// The clamp turns a stored 0 or negative number into 1, so the result is 2. A stored INT_MAX
// becomes INT_MAX - 1 first, so adding 1 can't overflow.
void CountShowing() {
    constexpr std::string_view property = AgeGateController::TimesTriggeredProperty;
    // `count` is 2 when the dialog is shown for the first time, because the stored counter starts at 1.
    const int count =
        std::clamp(PropertyStore::GetActiveProperties().GetIntWithDefault(property, 1), 1, INT_MAX - 1) + 1;
    PropertyStore::Store(property, count);
    GameAnalyticsCollector::NewAgeGateDataEvent("Age Keypad Entry", count);
}

}

bool Dialog_AgeGate::IsOnDialogStack() { return DialogStack::GetDialogShownOrQueued(Identifier); }

void Dialog_AgeGate::Display(bool allowAndroidBackButton) {
    // A second call must not clear a half-typed age or change the stored origin.
    if (IsOnDialogStack()) return;
    Dialog_AgeGate& gate = *Instance();
    gate.m_isOptionsScreenAgeGate = allowAndroidBackButton;
    gate.m_ourRoot->SetBack(allowAndroidBackButton);
    gate.m_numpadEntry->Clear();
    DialogStack::ShowDialog(Identifier);

    if (PropertyStore::IsSaveGameLoaded()) CountShowing();
    GameAnalyticsCollector::FtueEvent("Age Gate", "030", "First interactions");
}

void Dialog_AgeGate::AgeKeypad_ContinuePressed() {
    if (!m_numpadEntry->HasValidValue()) return;
    // Read before the callbacks run, so nothing they do to the number pad can change the age.
    const int age = m_numpadEntry->GetCurrentValue();
    m_onAnswered();
    AgeGateController::Instance()->PlayerConfirm_Age(age, m_isOptionsScreenAgeGate);
    if (!m_isOptionsScreenAgeGate) return EventDispatch::GenerateEvent("AgeSetAtBoot", age);
    EventDispatch::GenerateEvent("AgeChanged", age);
    DialogContent_GeneralInfo::Display(DialogContent_GeneralInfo::Type::AgeChanged);
}

void Dialog_AgeGate::DialogPopped() { EventDispatch::GenerateEvent("PlayerDeclaredAge"); }
