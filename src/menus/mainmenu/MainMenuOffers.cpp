#include "menus/mainmenu/MainMenuOffers.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Device.h"
#include "menus/toasts/ToastController.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "progress/tutorial/FTUEManager.h"
#include "services/tuning/RunTuning.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MainMenuOffers);

void MainMenuOffers::Refresh() {
    m_tumblinkEnabled = RunTuning().Tumblink().IsEnabled();
    UpdateNewsletter();
}

void MainMenuOffers::UpdateNewsletter() {
    if (!FTUEManager::AllowNormalGameplay()) return;
    m_emailRegistrationButton->SetActive(IsEmailRegistrationAccessible());
    if (!DialogStack::CurrentDialog() && ProcessManager::GetSystem<VriskEmailRegistrationPlugin>()->RewardPending())
        DialogStack::ShowDialog(VriskEmailRegistrationPlugin::EmailRewardDialog);
}

Routine MainMenuOffers::OpenCrossPromotion() {
    if (!m_crossPromoButton) co_return;
    co_await Until([this] { return m_crossPromoButton->Active(); });
    co_await Until([] { return !DialogStack::IsDialogShown() && !ToastController::ToastActive(); });
    if (RunTuning().CrossPromotionDialog().EvaluateDisplayConditions()) m_crossPromoButton->SimulateClick();
}

void MainMenuOffers::Action_OpenTumblink() {
    if (const Result<> opened = Device::OpenAddress(RunTuning().Tumblink().url); !opened)
        QVOutput::LogWarning(opened.error());
}

void MainMenuOffers::Action_OpenEmailRegistration() {
    if (IsEmailRegistrationAccessible()) MenuStack::MoveToPage(MenuEnums::menu_email_registration);
}
