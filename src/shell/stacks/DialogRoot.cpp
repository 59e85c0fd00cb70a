#include "shell/stacks/DialogRoot.h"
#include "common/ui/motion/QVPop.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DialogRoot);

namespace {

struct AgeCheck {
    Callback<bool(RestrictedFeature)> isRestricted;
};

}

void DialogRoot::OnStart() {
    KanvuRoot::OnStart();
    DialogStack::Instance()->RegisterDialogRoot(*this);
    // Wait one frame before switching off the panel of a hidden dialog. Without the wait, the panel's components would
    // start only when the dialog is first shown.
    StartRoutine(CallAfter(NextFrame(), [this] {
        const Ref<Object> panel = GetObject().FindChild("SafeZone/Panel");
        if (!panel || !panel->SwitchedOn()) return;
        m_objectsToActivate.push_back(panel);
        if (IsHidden()) panel->SetActive(false);
    }));
}

void DialogRoot::Close() { DialogStack::HideDialog(this); }

void DialogRoot::SetAgeCheck(Callback<bool(RestrictedFeature)> isRestricted) {
    Shared<AgeCheck>().isRestricted = isRestricted;
}

bool DialogRoot::CanShow() { return !Shared<AgeCheck>().isRestricted(m_ageGateFeature); }

bool DialogRoot::OnBackButton() {
    const auto pop = std::ranges::find_if(m_qvPopper, [](Ref<QVPop> it) { return it && it->GetObject().Active(); });
    if (m_backAllowed && pop != m_qvPopper.end()) (*pop)->UnPop();
    return BackButtonHandler::BackButtonProcessed;
}

void DialogRoot::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::HighPriority); }
void DialogRoot::RemoveBackButtonListener() { StopListeningToBackButton(BackButtonHandler::HighPriority); }
