#include "menus/liveevents/effects/EventEffectInterstitial.h"
#include "core/logging/QVOutput.h"
#include "menus/liveevents/Dialog_ServerInterstitial.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/EventData.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/DialogStack.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectInterstitial);

void EventEffectInterstitial::Show() {
    m_isLate = ParentEvent()->IsPastItsEnd();
    DialogStack::ShowDialog(Dialog_ServerInterstitial::DialogId,
                            Dialog_ServerInterstitial::Parameters{m_dialogParameters, BundleHold()});
    GameAnalyticsCollector::ServerInterstitialShownEvent(m_dialogParameters->Name());
    NotifyEffectCompleted();
}

// If the dialog appears after the event's last day, the event stays Ongoing until the player is back on the main menu.
// Otherwise, a sale would end at the moment when it is announced.
bool EventEffectInterstitial::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    if (!IsActive(current)) return true;
    return IsCompleted() && (!m_isLate || current != EventStatus::Ongoing || EventMoments::MainMenuIsUp());
}

void EventEffectInterstitial::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::AboutToBeDestroyed) return;
    const auto page = ParseEnumeration<MenuEnums>(MenuLocationString(), Enumeration::Match::NameOrNumber);
    m_menuLocation = page.value_or(MenuEnums::none);
    m_dialogParameters = page ? FindTemplate() : nullptr;
    if (!IsInitialised())
        QVOutput::LogError("The event {} cannot show the interstitial {} over {}.", EventUniqueId(), UniqueId(),
                           MenuLocationString());
}

Ref<Object> EventEffectInterstitial::FindTemplate() const {
    const auto* block = FindBlock(AssetBundleData(), &EventData::effectInterstitial);
    const EventData::InterstitialData* entry = block ? block->GetInterstitial(UniqueId()) : nullptr;
    if (!entry || !entry->interstitialPrefab) return {};
    return entry->interstitialPrefab->Find<DialogContent_ServerInterstitial>() ? entry->interstitialPrefab : nullptr;
}

}
