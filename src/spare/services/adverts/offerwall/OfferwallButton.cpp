/*
 * Hides the button on creation, explains a refused click with a tooltip, and disables the button
 * when its own placement is lost.
 */
#include "spare/services/adverts/offerwall/OfferwallButton.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "shell/dialogs/ToolTip.h"

REGISTER_TYPE(OfferwallButton);

void OfferwallButton::OnCreate() {
    OnButtonClickAttempt().Add(Bind<&OfferwallButton::OnClickAttempt>(this));
    QVButton::OnCreate();
    GetObject().SetActive(false);
}

void OfferwallButton::OnClickAttempt(bool accepted) {
    // Accepted clicks need no explanation, and the tooltip is optional: it needs the setting and
    // both references.
    if (accepted || !m_useTooltip || !m_tooltip || !m_tooltipText) return;
    m_tooltipText->SetText(StringTable::GetString(m_placementReady ? "GENERIC_TOOLTIP_NO_INTERNET_CONNECTION"_text
                                                                   : "VRISK_SERVER_SYNC_UNAVAILABLE"_text));
    m_tooltip->Activate();
}

void OfferwallButton::OnPlacementReadyChange(bool isReady, GameServerAPI::OfferwallPlacementLocation location) {
    // Handles only the loss of this button's placement. A placement that becomes ready doesn't
    // enable the button again here.
    if (isReady || location != m_placementLocation) return;
    SetInteractable(false);
    if (m_disableOnPlacementUnavailable) TargetTransform().SetActive(false);
}
