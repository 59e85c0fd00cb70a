/*
 * Shows a card from the interface scene in place of an advert and reports how it was closed.
 * Gestures are blocked from BeforeShow until AfterHide.
 */
#include "services/adverts/sdk/AdvertCard.h"
#include "core/systems/ProcessManager.h"
#include "shell/gestures/GestureMonitorBlocker.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(AdvertCard);

bool AdvertCard::Present(std::string_view identifier, Callback<void(bool)> onAnswer) {
    const Ref<OverlaySystem> overlays = ProcessManager::GetSystemSafe<OverlaySystem>();
    const Ref<AdvertCard> card = overlays ? overlays->FindOverlayRoot(identifier).As<AdvertCard>() : nullptr;
    if (!card) return false;
    card->m_onAnswer = onAnswer;
    card->Show();
    return true;
}

void AdvertCard::OnStart() {
    OverlayRoot::OnStart();
    BackButtonHandler::Instance().AddBackButtonRequirement(this);
}

void AdvertCard::BeforeShow(const std::any&) {
    // The card is reused, so an earlier finish must not count for this showing.
    m_finished = false;
    GestureMonitorBlocker::BlockGestures();
}

void AdvertCard::Action_Finish() {
    // Set before Hide, because AfterHide reports this value.
    m_finished = true;
    Hide();
}

// Calls `m_onAnswer` in any case, even if the card was not closed by its buttons.
void AdvertCard::AfterHide() {
    GestureMonitorBlocker::AllowGestures();
    // Empties the member before the call, so a callback that presents the card again can store a
    // new one.
    std::exchange(m_onAnswer, {})(m_finished);
}
