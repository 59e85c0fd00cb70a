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

// The store entries of all characters that are won and not handed over. They are saved, so that none is lost with the
// program, the device or the event. A player who had the character before is owed cards, which is noted behind the id.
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

// Cards unlock a character too, without its entry being bought.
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

// As many as unlock the character.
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
    // The store also puts the character in front.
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

// Catches all errors, for without the callback the player would never reach the menu.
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

// Settled first, so that the cards and the end of the debt are in the same save.
void EventEffectCompletedEventRewards::HandOverCards(const std::string& id, MenuEnums transitionMenu) {
    const StoreEntry* prize = FindOwed(id);
    if (!prize) return;
    Settle(id);
    MoveTo(transitionMenu);
    CardsInsteadOf(*prize).Grant(StoreReason::EventWonReward, RewardReason::Event_Unlock,
                                 StorePurchases::ShowDialog::Yes);
}

// A character that this version of the game does not know stays owed.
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

// A goal may also have ended because the player has the prize.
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
    // An event that was won before it was loaded may have brought the character, who must not bring cards as well.
    const bool isWonNow = wasOpen && IsEarned();
    if (!IsOwned(*prize) || isWonNow) Owe(*prize);
}

}
