#include "services/adverts/QVVideoButtonHelper.h"
#include "common/bundles/Internet.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/ui/Text.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "shell/dialogs/ToolTip.h"

REGISTER_TYPE(QVVideoButtonHelper);

namespace {

bool VideoAllowed() { return RewardedVideoStatus::RewardedVideoWatchAllowed(true); }

}

void QVVideoButtonHelper::OnCreate() {
    m_button->SetPressCondition(Bind<&QVVideoButtonHelper::EvaluateInteractableState>(this));
    m_button->OnButtonClickAttempt().Add(Bind<&QVVideoButtonHelper::OnClickAttempt>(this));
}

void QVVideoButtonHelper::OnUpdate() { m_button->SetInteractable(EvaluateInteractableState()); }

bool QVVideoButtonHelper::EvaluateInteractableState() const {
    if (!VideoAllowed() || !Internet::ConnectionAvailable()) return false;
    return !m_customInteractEvaluation || m_customInteractEvaluation();
}

void QVVideoButtonHelper::OnClickAttempt(bool accepted) {
    if (accepted || !m_videoTooltip) return;
    // Set the text before the tooltip opens, because the tooltip's size depends on the text.
    m_videoTooltipText->SetText(Explanation());
    m_videoTooltip->Toggle();
}

std::string QVVideoButtonHelper::Explanation() const {
    if (std::string custom = m_customTextWhenDisabled(); !custom.empty()) return custom;
    if (!Internet::ConnectionAvailable()) return StringTable::GetString("GENERIC_TOOLTIP_NO_INTERNET_CONNECTION"_text);
    return StringTable::GetString(VideoAllowed() ? "GENERIC_TOOLTIP_NO_VIDEO"_text
                                                 : "GENERIC_TOOLTIP_NO_VIDEOS_AVAILABLE"_text);
}
