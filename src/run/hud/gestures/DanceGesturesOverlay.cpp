#include "run/hud/gestures/DanceGesturesOverlay.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/CanvasGroup.h"
#include "run/hud/rings/RingFlight.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/powerups/PowerUpsInventory.h"
#include "run/powerups/monitors/RingPickupMonitor.h"

REGISTER_TYPE(DanceGesturesOverlay);

void DanceGesturesOverlay::AfterShow(const std::any& parameters) {
    if (const auto* counter = std::any_cast<Ref<TemporaryInventoryController>>(&parameters))
        m_temporaryInventoryController = *counter;
    m_rightSwipes = 0;
    m_canvasGroup->SetAlpha(1);
    m_animation->Play("rest");

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSingleSpringGestureSuccess", &DanceGesturesOverlay::Event_OnSingleSpringGestureSuccess);
    listen("SpringGestureFailure", &DanceGesturesOverlay::Event_SpringGestureFailure);
    listen("SpringGestureSuccess", &DanceGesturesOverlay::Event_SpringGestureSuccess);
    listen("PauseGameState", &DanceGesturesOverlay::Event_PauseGameState);
}

void DanceGesturesOverlay::AfterHide() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutines();
    m_animation->StopAll();
}

void DanceGesturesOverlay::Cheer(Strings text, std::string_view clip) {
    m_cheerText->SetText(StringTable::GetString(text));
    m_animation->Rewind(clip);
    m_animation->Play(clip);
}

void DanceGesturesOverlay::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    Cheer(m_cheers[std::min(m_rightSwipes++, m_cheers.size() - 1)], "cheer");
    EventDispatch::GenerateEvent("SpringRewardCompleted", Zolt::Handling()->PostGestureDelay());
}

void DanceGesturesOverlay::Event_SpringGestureSuccess() {
    m_temporaryInventoryController->Counter()->PauseCounter();
    m_numRingsAwarded = PowerUpsInventory::GetRingsForRingsPickup();
    RingPickupMonitor::Instance()->PickupRings(m_numRingsAwarded, false);
    m_rewardCountText->SetText("+" + LanguageUtils::FormatNumber(m_numRingsAwarded));
    m_animation->Play("styleBonus");
}

Routine DanceGesturesOverlay::DeliverStyleBonus() {
    co_await FlyRings(m_numRingsAwarded, m_currencyImage, m_temporaryInventoryController->RingIconRectTransform(),
                      m_temporaryInventoryController->Counter());
    co_await Seconds(m_delayAfterParticlesSeconds);
    EventDispatch::GenerateEvent("DancingRewardFlowFinished");
}

void DanceGesturesOverlay::Event_PauseGameState(bool paused) { m_canvasGroup->SetAlpha(paused ? 0 : 1); }
