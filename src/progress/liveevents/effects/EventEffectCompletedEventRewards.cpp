#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterUnlockParameters.h"
#include "progress/characters/Characters.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/rewards/Reward.h"
#include "progress/rewards/RewardAnnouncement.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

namespace ZoltVrisk::Server {
namespace {

// `owedPrizesProperty` lists the store ids of prizes that the player hasn't received yet. If an id ends with `asCards`,
// the player gets cards, not the character.
constexpr std::string_view owedPrizesProperty = "Owed Event Prizes", asCards = " cards";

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

bool IsOwedAsCards(std::string_view id) { return id.ends_with(asCards); }

StoreEntry* FindOwed(std::string_view id) {
    if (IsOwedAsCards(id)) id.remove_suffix(asCards.size());
    return StoreContent::GetStoreEntryNoAsserts(id);
}

bool IsOwed(const StoreEntry& prize) {
    return std::ranges::any_of(OwedPrizes(), [&](const std::string& id) { return FindOwed(id) == &prize; });
}

void Owe(StoreEntry& prize) {
    if (IsOwed(prize)) return;
    std::vector<std::string> owed = OwedPrizes();
    owed.push_back(prize.m_identifier + std::string(IsOwned(prize) ? asCards : ""));
    StoreOwedPrizes(owed);
}

// Returns the reward for a player who already has the character: the number of cards that it costs to unlock the
// character.
Reward CardsInsteadOf(const StoreEntry& prize) {
    return {Reward::Prize::Cards, Characters::UnlockCostOf(prize.m_character), prize.m_character};
}

bool IsDialogOpen() {
    return DialogStack::GetDialogShownOrQueued(CharacterUnlockParameters::DialogId) ||
           DialogStack::GetDialogShownOrQueued(RewardAnnouncement::DialogID);
}

void MoveTo(MenuEnums transitionMenu) {
    if (transitionMenu != MenuEnums::none && transitionMenu != MenuStack::GetCurrentPageEnum())
        MenuStack::MoveToPage(transitionMenu, /*replaceCurrent=*/true);
}

void HandOver(const std::string& id, MenuEnums transitionMenu) {
    StoreEntry* prize = StoreContent::GetStoreEntryNoAsserts(id);
    if (!prize || IsOwned(*prize)) return;
    MoveTo(transitionMenu);
    // Gives the character, and chooses it for the next run.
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
            if (IsOwedAsCards(id)) HandOverCards(id, transitionMenu);
            else HandOver(id, transitionMenu);
        } catch (...) {
            LogCaught("EventEffectCompletedEventRewards");
        }
        co_await Until([] { return !IsDialogOpen(); });
        Settle(id);
    }
    onAllHandedOver();
}

// Gives cards to a player who has won a character but already has it.
void EventEffectCompletedEventRewards::HandOverCards(const std::string& id, MenuEnums transitionMenu) {
    const StoreEntry* prize = FindOwed(id);
    if (!prize) return;
    // Mark the prize as paid before the player gets the cards, so that the player can never get them twice.
    Settle(id);
    MoveTo(transitionMenu);
    CardsInsteadOf(*prize).Grant(StoreReason::EventWonReward, RewardReason::Event_Unlock,
                                 StorePurchases::ShowDialog::Yes);
}

// Removes the prize from the list of owed prizes if the player has it now. A character that this version of the game
// doesn't know stays in the list.
void EventEffectCompletedEventRewards::Settle(const std::string& id) {
    StoreEntry* prize = FindOwed(id);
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
    if (IsOwned(*entry) && !IsOwed(*entry)) NotifyEffectCompleted();
    else Owe(*entry);
}

// True if the player has really reached all goals. Don't use IsCompleted for this: a goal is also completed if the
// player already had the prize.
bool EventEffectCompletedEventRewards::IsEarned() const {
    const auto goals = EventManager::GetEffectBehavioursOfType<IEventEffectProgress>(
        {.eventUniqueId = EventUniqueId(), .includeInactive = true, .includeCompleted = true});
    return std::ranges::all_of(goals, [](const auto* goal) { return goal->Progress() >= goal->Total(); });
}

std::string EventEffectCompletedEventRewards::TextForOwner(std::string_view eventUniqueId) {
    const auto* effect = EventManager::GetEffectOfType<EventEffectCompletedEventRewards>(
        {.eventUniqueId = eventUniqueId, .includeInactive = true, .errorIfMoreThanOne = false});
    if (!effect || !effect->DoesUserOwnRewards()) return {};
    const Reward cards = CardsInsteadOf(*effect->FindPrize("text"));
    const int rings = StoreContent::RingsForSpareCards(cards.Character(), cards.Amount());
    return StringTable::Format(rings > 0 ? "EVENT_PRIZE_RINGS"_text : "EVENT_PRIZE_CARDS"_text,
                               CharacterContentManager::GetLocalisedName(cards.Character()),
                               LanguageUtils::FormatNumber(rings > 0 ? rings : cards.Amount()));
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
    const bool wasOpen = std::exchange(m_hasOpenGoals, !m_areRewardRequirementsMet);
    goals.includeCompleted = true;
    if (!EventManager::GetEffectOfType<IEventEffectProgress>(goals))
        QVOutput::LogError("The completed reward effect with ID {} can not find any requirements for completion. will "
                           "instantly provide rewards.",
                           InstanceId());
    StoreEntry* prize = StoreContent::GetStoreEntryNoAsserts(MainReward());
    if (!IsActive(ParentEvent()->Status()) || !prize || !IsCharacter(*prize)) return;
    const bool isWonNow = wasOpen && IsEarned();
    // A player who already has the character is owed a prize only if the event was won just now. That prize is cards.
    if (!IsOwned(*prize) || isWonNow) Owe(*prize);
}

}
