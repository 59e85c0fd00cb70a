#include "services/platform/support/QVEmail.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Device.h"
#include "services/platform/support/QVEmailContent.h"
#include "services/server/VriskServer.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(QVEmail);

void QVEmail::Action_SendEmail() {
    if (m_authenticateCoroutine)
        return QVOutput::LogError("Attempting to send email when SendEmail coroutine is already running.");
    m_authenticateCoroutine = StartRoutine(LogInAndSend());
}

Routine QVEmail::LogInAndSend() {
    const ScreenBlockController::Block block;
    m_button->SetInteractable(false);
    const Finally release([button = m_button] {
        if (button) button->SetInteractable(true);
    });

    const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
    co_await server->Login();
    if (!m_emailContent->RequireServerConnection() ||
        server->ConnectionStatus() == VriskServer::ConnectStatus::Connected)
        co_return SendEmail();
    if (!m_noInternetObject) co_return;
    if (const Ref<ToolTip> tip = m_noInternetObject->Find<ToolTip>()) tip->Activate();
    else m_noInternetObject->SetActive(true);
}

// If no mail program opens, doesn't log the reason: it could contain the "mailto:" address with the whole mail.
void QVEmail::SendEmail() const {
    if (!Device::OpenAddress(m_emailContent->GetEmailString())) QVOutput::LogWarning("No mail program has opened.");
}
