#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "common/saves/PropertyStore.h"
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

// Lists the store ids of prizes that the player hasn't received yet.
constexpr std::string_view owedPrizesProperty = "Owed Event Prizes";

std::vector<std::string> OwedPrizes() {
    return Split(PropertyStore::GetActiveProperties().GetString(owedPrizesProperty), ',', EmptyParts::Drop);
}

void StoreOwedPrizes(std::span<const std::string> ids) {
    if (ids.empty()) PropertyStore::Remove(owedPrizesProperty);
    else PropertyStore::Store(owedPrizesProperty, fmt::to_string(fmt::join(ids, ",")));
    PropertyStore::SaveDelayed();
}

bool IsCharacter(const StoreEntry& entry) {
    return entry.m_group == StoreGroup::Characters && entry.m_type == StoreEntryType::Character;
}

// True if the player has the character, either from the store or unlocked with cards.
bool IsOwned(StoreEntry& entry) {
    return StoreContent::OneShot_IsPurchased(&entry) || !StorePurchases::IsNoCharacterOrLocked(entry.m_identifier);
}

void Owe(const StoreEntry& prize) {
    std::vector<std::string> owed = OwedPrizes();
    if (std::ranges::count(owed, prize.m_identifier)) return;
    owed.push_back(prize.m_identifier);
    StoreOwedPrizes(owed);
}

bool IsDialogOpen() { return DialogStack::GetDialogShownOrQueued(CharacterUnlockParameters::DialogId); }

void HandOver(const std::string& id, MenuEnums transitionMenu) {
    StoreEntry* prize = StoreContent::GetStoreEntryNoAsserts(id);
    if (!prize || IsOwned(*prize)) return;
    if (transitionMenu != MenuEnums::none && transitionMenu != MenuStack::GetCurrentPageEnum())
        MenuStack::MoveToPage(transitionMenu, /*replaceCurrent=*/true);
    StorePurchases::RequestReward(id, 1, RewardReason::Event_Unlock, StorePurchases::ShowDialog::No,
                                  StoreReason::EventWonReward);
    if (!IsDialogOpen())
        QVOutput::LogError("Specific dialog for reward {} is not showing or queued. Early out. We are broken.", id);
}

}

REGISTER_EFFECT(EventEffectCompletedEventRewards);

void EventEffectCompletedEventRewards::ProvideAllRewards(MenuEnums transitionMenu,
                                                         Callback<void()> onAllRewardFlowsCompleted) {
    for (auto* effect : EventManager::GetEffectsOfType<EventEffectCompletedEventRewards>()) effect->ClaimPrize();
    QVCoroutine::Start(HandOverInTurn(transitionMenu, onAllRewardFlowsCompleted));
}

// Gives the owed prizes one after the other. Errors are only logged, because the callback must always be called:
// without it, the player would not get back to the menu.
Routine EventEffectCompletedEventRewards::HandOverInTurn(MenuEnums transitionMenu, Callback<void()> onAllHandedOver) {
    for (const std::string& id : OwedPrizes()) {
        try {
            HandOver(id, transitionMenu);
        } catch (...) {
            LogCaught("EventEffectCompletedEventRewards");
        }
        co_await Until([] { return !IsDialogOpen(); });
        Settle(id);
    }
    onAllHandedOver();
}

// Removes the prize from the list of owed prizes if the player has it now. A character that this version of the game
// doesn't know stays in the list.
void EventEffectCompletedEventRewards::Settle(const std::string& id) {
    StoreEntry* prize = StoreContent::GetStoreEntryNoAsserts(id);
    if (!prize || !IsOwned(*prize)) return;
    std::vector<std::string> owed = OwedPrizes();
    std::erase(owed, id);
    StoreOwedPrizes(owed);
    for (auto* effect : EventManager::GetEffectsOfType<EventEffectCompletedEventRewards>())
        if (StoreContent::GetStoreEntryNoAsserts(effect->MainReward()) == prize) effect->NotifyEffectCompleted();
}

void EventEffectCompletedEventRewards::ClaimPrize() {
    StoreEntry* entry = FindPrize("completed effect reward");
    if (!entry) return;
    if (!IsCharacter(*entry))
        return QVOutput::LogError(
            "The reward {} is of unsupported group/type in effect {}. Only characters supported at this time.",
            entry->m_identifier, InstanceId());
    if (IsOwned(*entry)) NotifyEffectCompleted();
    else Owe(*entry);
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
    StoreEntry* prize = StoreContent::GetStoreEntryNoAsserts(MainReward());
    if (IsActive(ParentEvent()->Status()) && prize && IsCharacter(*prize) && !IsOwned(*prize)) Owe(*prize);
}

}
