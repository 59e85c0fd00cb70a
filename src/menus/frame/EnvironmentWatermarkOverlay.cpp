/*
 * Shows the environment of the connected server as text, and updates it at each connection
 * attempt. Listening starts after the overlay is shown and ends when it hides. The debug panel
 * toggle changes only the canvas group's alpha, so the text stays up to date while invisible.
 */
#include "menus/frame/EnvironmentWatermarkOverlay.h"
#include "common/events/EventDispatch.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(EnvironmentWatermarkOverlay);

void EnvironmentWatermarkOverlay::OnStart() {
    OverlayRoot::OnStart();
    OverlaySystem::Instance().ShowOverlay(this);
}

void EnvironmentWatermarkOverlay::AfterShow(const std::any&) {
    using Self = EnvironmentWatermarkOverlay;
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this, &Self::Event_VriskServerConnectionAttempt);
    EventDispatch::RegisterInterest("OnDebugPanelToggle", this, &Self::Event_OnDebugPanelToggle);
    UpdateWatermark();
}

void EnvironmentWatermarkOverlay::AfterHide() { EventDispatch::UnregisterAllInterest(this); }

void EnvironmentWatermarkOverlay::UpdateWatermark() {
    const VriskServer& server = *ProcessManager::GetSystem<VriskServer>();
    // Without a connection, leave before SelectedServer().value(), which needs a selected server.
    if (server.ConnectionStatus() != VriskServer::ConnectStatus::Connected) return m_watermarkText->SetText("");

    const std::string& environment = server.SelectedServer().value().environment;
    // For example, "QA" gives "Server: QA", while "DEV" switches the text object off.
    const bool isShown = environment != "DEV";
    m_watermarkText->GetObject().SetActive(isShown);
    m_watermarkText->SetText(isShown ? "Server: " + environment : "");
}

void EnvironmentWatermarkOverlay::Event_OnDebugPanelToggle() {
    m_debugDisplayOverride = !m_debugDisplayOverride;
    m_canvasGroup->SetAlpha(m_debugDisplayOverride ? 1 : 0);
}
