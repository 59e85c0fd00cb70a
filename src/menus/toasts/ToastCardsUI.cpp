/*
 * Shows stacks of collected cards on a toast and sends them as flying icons to a menu button.
 * SetCardsToToast must come before PerformToast, which makes one CardSet per used slot.
 * AnimateToastParticles then starts the flights, and each CardSet reports back when its last icon
 * is due. The last report ends the flight for the base class, ToastUI.
 */
#include "menus/toasts/ToastCardsUI.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Rectangle.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(ToastCardsUI);

void ToastCardsUI::PerformToast(const Toast& toast, float rotation, Callback<void()> onFinished) {
    std::ranges::stable_sort(m_cardsToToast, std::greater(), &CardCollection::Quantity);
    m_cards.clear();
    for (std::size_t slot = 0; slot < Images.size(); ++slot) {
        // For example, with nine characters and seven slots, slots 0 to 6 show the seven largest
        // quantities and the other two characters are left out. With three characters, slots 3 to
        // 6 are disabled.
        const bool isUsed = slot < std::min(m_cardsToToast.size(), MaximumCards);
        Images[slot].SetEnabled(isUsed);
        if (isUsed) m_cards.emplace_back(*Images[slot].m_mainGroup, m_cardsToToast[slot]);
    }
    ToastUI::PerformToast(toast, rotation, onFinished);
}

// Stops waiting for the flying icons. Otherwise, the icons of the next toast would trigger the old callbacks.
void ToastCardsUI::OnDisable() {
    for (CardSet& cards : m_cards) cards.Cancel();
}

Routine ToastCardsUI::AnimateToastParticles(Ref<Rectangle> target) {
    // Counted before the loop, because ReturnCard makes HasCard false. With three stacks, the
    // count goes from 3 to 2, 1 and 0, and only the last step calls the base class.
    m_cardsAnimatingAmount = int(std::ranges::count_if(m_cards, &CardSet::HasCard));
    // Calls the base class directly, as the override would count down from 0 to -1 and not end the
    // flight.
    if (m_cardsAnimatingAmount == 0) co_return ToastUI::OnAnimateParticlesEndCallback();
    for (CardSet& cards : m_cards) {
        if (!cards.HasCard()) continue;
        cards.Fly(target->GetObject().Position(), Bind<&ToastCardsUI::OnAnimateParticlesEndCallback>(this));
        cards.ReturnCard();
    }
}

void ToastCardsUI::OnAnimateParticlesEndCallback() {
    if (--m_cardsAnimatingAmount == 0) ToastUI::OnAnimateParticlesEndCallback();
}

ToastCardsUI::CardSet::CardSet(Object& slot, CardCollection cards)
    : m_mainGroup(slot), m_cardCollection(std::move(cards)), m_rewardParticleType(RewardParticleType::Invalid) {
    const GameData_Characters& characters = ProcessManager::GetSystem<VriskServer>()->GetGameData().Characters();
    const GameData_Character* character = characters.FindCharacterData(m_cardCollection.CharacterID);
    // A set for an unknown character or an empty stack stays without a card, so HasCard is false
    // and the set takes no part in the flight.
    if (!character || m_cardCollection.Quantity < 1) return;

    m_rewardParticleType = RewardParticleSystem::GetCardRewardType(character->cardRarity);
    const Ref<CharacterCardImageLoader> card = CharacterCardUISystem::Instance().SpawnAndScaleCardToParent(
        slot, m_cardCollection.CharacterID, {CardType::Small, character->cardRarity}, m_cardCollection.Quantity);
    if (card) m_spawnedCard = card->GetObject();
}

void ToastCardsUI::CardSet::Fly(Vector3 target, Callback<void()> onArrived) {
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    m_endCodeCallback = onArrived;
    icons.AddTargetParticleCallback(m_rewardParticleType, Bind<&CardSet::OnFirstArrived>(this));
    icons.SetParticleDestinationFromUIPosition(m_rewardParticleType, target);
    icons.SetParticleSourceFromUIPosition(m_rewardParticleType, m_mainGroup->Position());
    icons.SetParticleRotation(m_rewardParticleType, m_mainGroup->Rotation());
    icons.AnimateParticles(m_rewardParticleType, m_cardCollection);
}

void ToastCardsUI::CardSet::OnFirstArrived(RewardParticleType, float secondsUntilLast) {
    // A further call replaces the running timer, so the stack reports once, after the latest
    // delay.
    StopRoutine(m_endCodeAnimationCoroutine);
    m_endCodeAnimationCoroutine = engine::StartRoutine(*this, CallAfter(Seconds(secondsUntilLast), [this] {
        const Callback<void()> onArrived = m_endCodeCallback;
        // Comes before the report, because the report of the last stack can end the whole toast.
        // By then, this stack no longer listens for icons.
        Cancel();
        onArrived();
    }));
}

void ToastCardsUI::CardSet::ReturnCard() {
    const Ref<Object> card = std::exchange(m_spawnedCard, {});
    const Ref<CharacterCardUISystem> cards = ProcessManager::GetSystemSafe<CharacterCardUISystem>();
    if (card && cards) cards->UnloadCard(card->Get<CharacterCardImageLoader>());
}

void ToastCardsUI::CardSet::Cancel() {
    ReturnCard();
    StopRoutine(m_endCodeAnimationCoroutine);
    if (const Ref<RewardParticleSystem> icons = RewardParticleSystem::Instance())
        icons->RemoveTargetParticleCallback(m_rewardParticleType, Bind<&CardSet::OnFirstArrived>(this),
                                            /*failSilently=*/true);
}
