#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "progress/characters/CharacterUnlockParameters.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

namespace ZoltVrisk::Server {
namespace {

// Cards unlock a character too, without its entry being bought.
bool IsOwned(StoreEntry& entry) {
    return StoreContent::OneShot_IsPurchased(&entry) || !StorePurchases::IsNoCharacterOrLocked(entry.m_identifier);
}

}

REGISTER_EFFECT(EventEffectCompletedEventRewards);

void EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums transitionMenu,
                                                         Callback<void()> onAllRewardFlowsCompleted) {
    const auto due = EventManager::GetEffectsOfType<EventEffectCompletedEventRewards>();
    QVCoroutine::Start(ProvideInTurn({due.begin(), due.end()}, transitionMenu, onAllRewardFlowsCompleted));
}

// A login may destroy a prize while its dialog is open, and the way into the menu must go on all the same.
Routine EventEffectCompletedEventRewards::ProvideInTurn(Prizes prizes, MenuEnums transitionMenu,
                                                        Callback<void()> onAllProvided) {
    for (const auto& prize : prizes) {
        try {
            if (prize && prize->ShouldProvideRewards()) prize->ProvideRewards(transitionMenu);
        } catch (...) {
            LogCaught("EventEffectCompletedEventRewards");
        }
        co_await Until([&] { return !prize || !prize->m_isDialogOpen; });
    }
    onAllProvided();
}

void EventEffectCompletedEventRewards::ProvideRewards(MenuEnums transitionMenu) {
    StoreEntry* entry = FindPrize("completed effect reward");
    if (!entry) return;
    if (entry->m_group != StoreGroup::Characters || entry->m_type != StoreEntryType::Character)
        return QVOutput::LogError(
            "The reward {} is of unsupported group/type in effect {}. Only characters supported at this time.",
            entry->m_identifier, InstanceId());
    if (IsOwned(*entry)) return NotifyEffectCompleted();

    if (transitionMenu != MenuEnums::none && transitionMenu != MenuStack::GetCurrentPageEnum())
        MenuStack::MoveToPage(transitionMenu, /*replaceCurrent=*/true);
    // The store also puts the character in front.
    StorePurchases::RequestReward(entry->m_identifier, std::max(EffectNetworkData().mainRewardQuantity, 1),
                                  RewardReason::Event_Unlock, StorePurchases::ShowDialog::No,
                                  StoreReason::EventWonReward);
    m_isDialogOpen = DialogStack::GetDialogShownOrQueued(CharacterUnlockParameters::DialogId);
    if (!m_isDialogOpen)
        return QVOutput::LogError(
            "Specific dialog for reward effect {} is not showing or queued. Early out. We are broken.", InstanceId());
    EventDispatch::RegisterInterest("CloseDialog", this, &EventEffectCompletedEventRewards::Event_CloseDialog);
}

void EventEffectCompletedEventRewards::Event_CloseDialog(std::string_view identifier) {
    if (identifier != CharacterUnlockParameters::DialogId) return;
    EventDispatch::UnregisterInterest("CloseDialog", this);
    m_isDialogOpen = false;
    NotifyEffectCompleted();
}

StoreEntry* EventEffectCompletedEventRewards::FindPrize(std::string_view asker) const {
    StoreEntry* entry = StoreContent::GetStoreEntryNoAsserts(MainReward());
    if (!entry)
        QVOutput::LogError("No store entry found for the reward identifier {}. Failed to find the reward for {} {} of "
                           "parent event {}.",
                           MainReward(), asker, InstanceId(), EventUniqueId());
    return entry;
}

bool EventEffectCompletedEventRewards::DoesUserOwnRewards() const {
    StoreEntry* entry = FindPrize("EventEffectCompletedEventRewards");
    return entry && IsOwned(*entry);
}

bool EventEffectCompletedEventRewards::IsActive(EventStatus status) const {
    return (status == EventStatus::Ongoing || status == EventStatus::Ended) && ShouldProvideRewards();
}

bool EventEffectCompletedEventRewards::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    return current != EventStatus::Ended || !ShouldProvideRewards();
}

void EventEffectCompletedEventRewards::OnParentEventAction(Event&, EventActions action) {
    if (action != EventActions::Destroyed) CacheRequirementsMet();
}

void EventEffectCompletedEventRewards::CacheRequirementsMet() {
    if (IsCompleted()) return;
    EventManager::Query goals{.eventUniqueId = EventUniqueId(), .includeInactive = true, .errorIfMoreThanOne = false};
    m_areRewardRequirementsMet = !EventManager::GetEffectOfType<IEventEffectProgress>(goals);
    goals.includeCompleted = true;
    if (!EventManager::GetEffectOfType<IEventEffectProgress>(goals))
        QVOutput::LogError("The completed reward effect with ID {} can not find any requirements for completion. will "
                           "instantly provide rewards.",
                           InstanceId());
}

}
