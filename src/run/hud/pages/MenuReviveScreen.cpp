/*
 * Offers a revive for star rings until the player decides or the time runs out. BeforeShow sets
 * the price and starts the countdown, if the tuning gives it a duration. Accepting and declining
 * both set m_decided, so just the first decision counts, and its result goes out as an event.
 */
#include "run/hud/pages/MenuReviveScreen.h"
#include "app/dialogs/Dialog_QuitConfirmation.h"
#include "app/stacks/BackButtonHandler.h"
#include "app/stacks/DialogStack.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "meta/wallets/RingStorage.h"
#include "online/server/VriskServer.h"

REGISTER_TYPE(MenuReviveScreen);

namespace {

const GameData_Revive& Tuning() { return ProcessManager::GetSystem<VriskServer>()->GetGameData().Revive(); }

}

void MenuReviveScreen::OnStart() {
    MenuRoot::OnStart();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &MenuReviveScreen::Event_OnNewGameStarted);
}

int MenuReviveScreen::CalculateReviveCost() { return Tuning().GetReviveCostKorvex(Shared<Run>().paidRevives); }

bool MenuReviveScreen::RunReviveAvailable() {
    const int cost = CalculateReviveCost();
    // A cost of zero or less means that no revive is on offer, not that it is free.
    return cost > 0 && cost <= RingStorage::TotalStarRings();
}

void MenuReviveScreen::BeforeShow(const std::any&) {
    m_decided = false;
    m_tokensDisplayString = std::to_string(CalculateReviveCost());
    if (const float seconds = Tuning().reviveTimerDurationSeconds; seconds > 0) StartWhileShown(CountDown(seconds));
}

bool MenuReviveScreen::OnBackButton() {
    Dialog_QuitConfirmation::Display();
    return BackButtonHandler::BackButtonProcessed;
}

Routine MenuReviveScreen::CountDown(float seconds) {
    for (float left = seconds; left > 0 && !m_decided;) {
        m_timeRemainingNorm = left / seconds;
        // The sound plays when the rounded-up second drops: 2.1 still counts as 3, and 2.0 counts
        // as 2.
        if (std::exchange(m_secondsLeft, CeilToInt(left)) > CeilToInt(left)) Audio::PlayClip(m_timerPulseSound, false);
        co_await NextFrame();
        // Time stands still under a dialog, such as the quit confirmation that OnBackButton opens.
        if (!DialogStack::IsDialogShown()) left -= Clock::FrameTime();
    }
    // Also reached after a decision, when m_decided is already true and this call does nothing.
    Action_ContinueGameOver();
}

void MenuReviveScreen::Action_UseKorvexRevive() {
    // The exchange comes second, so an attempt without enough star rings leaves the decision open.
    if (!RunReviveAvailable() || std::exchange(m_decided, true)) return;
    RingStorage::UpdateTotalStarRings(-CalculateReviveCost(), "RevivePurchase", "KorvexRevive", true);
    // The price depends on this number, so it may rise only after the charge above.
    ++Shared<Run>().paidRevives;
    PropertyStore::SaveDelayed();
    EventDispatch::GenerateEvent("OnContinueGameOk", false);
    EventDispatch::GenerateEvent("PauseGameState", false);
}

void MenuReviveScreen::Action_ContinueGameOver() {
    if (!std::exchange(m_decided, true)) EventDispatch::GenerateEvent("OnContinueGameCancel");
}
