/*
 * Follows the cards of one spotlit character and shows how many the player holds towards the
 * unlock cost. Initialise picks the first spotlit character, and a collected card of another
 * spotlit character moves the counter to that one. A visible counter redraws at once, while a
 * hidden one just stores the character for its next Intro. The displayed card comes from
 * CharacterCardUISystem and goes back when the outro ends or the object is destroyed.
 */
#include "run/hud/inventory/PermanentInventoryItemCharacterCards.h"
#include "common/events/EventDispatch.h"
#include "engine/ui/Rectangle.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/store/StoreContent.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "services/tuning/CharacterSections.h"

REGISTER_TYPE(PermanentInventoryItemCharacterCards);

using Counter = PermanentInventoryItemCharacterCards;

namespace {

constexpr auto onTrack = CharacterCardSystem::CardWeightingTypes::TrackDropWeighting;

}

std::string_view Counter::SpotlitCharacterOf(const TrackCardCollectable& card) {
    const std::string_view character = card.GetCardImageLoader().CharacterID();
    return CharacterCardSystem::Instance().IsSpotlitCard(onTrack, character) ? character : "";
}

void Counter::Initialise(InventoryType type) {
    PermanentInventoryItem::Initialise(type);
    m_currentCollectedCharacterID = CharacterCardSystem::Instance().GetFirstSpotlitCharacterID(onTrack);
    // Priority::Low: this handler must run before the PermanentInventoryController's handler (Priority::Lowest), which
    // shows the counter.
    EventDispatch::RegisterInterest("CardCollectibleCollected", this, &Counter::Event_CardCollectibleCollected,
                                    EventDispatch::Priority::Low);
}

void Counter::Intro(bool instant) {
    PermanentInventoryItem::Intro(instant);
    if (m_currentCollectedCharacterID.empty()) return;
    RefreshProgress();
    RefreshCardDisplayed();
}

void Counter::Action_OutroFinished() {
    PermanentInventoryItem::Action_OutroFinished();
    UnloadCardDisplayed();
}

void Counter::Event_CardCollectibleCollected(const TrackCardCollectable& card) {
    if (SpotlitCharacterOf(card).empty()) return;
    // Must be compared before the assignment below, which makes both IDs equal.
    const bool isAnother = SpotlitCharacterOf(card) != m_currentCollectedCharacterID;
    m_currentCollectedCharacterID = SpotlitCharacterOf(card);
    // The new ID is already stored at this point, so a counter that is hidden or on its way out
    // catches up in its next Intro.
    if (!Active() || OutroInProgress()) return;
    RefreshProgress();
    RefreshCardDisplayed();
    if (isAnother) PlayIntro(/*instant=*/false);
}

void Counter::RefreshProgress() {
    const std::string& character = m_currentCollectedCharacterID;
    const GameData_Character* tuning = StoreContent::FindCharacterData(character);
    const int held = CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(character);
    const int cost = tuning ? tuning->GetCharacterCardUnlockCost() : 0;
    const bool unlocked = CharacterState::CharacterUnlocked(character);
    // With a cost of 10, a locked character with 3 cards is in progress and shows "3/10" with a
    // fill of 0.3. With 10 cards it is pending and shows the icon without text. Being in progress
    // requires held < cost, so a cost of 0, as used without tuning data, doesn't reach the
    // division below.
    const bool pending = !unlocked && held >= cost, inProgress = !unlocked && !pending;

    OutputString = unlocked ? std::to_string(held) : pending ? "" : fmt::format("{}/{}", held, cost);
    ProgressBarFillAmount = inProgress ? float(held) / float(cost) : 1;
    m_progressBarFill->SetActive(inProgress);
    m_pendingUnlockIcon->SetActive(pending);
    m_layoutRoot->SetSize(Axis::Horizontal, unlocked  ? m_rootWidthUnlocked
                                            : pending ? m_rootWidthPendingUnlock
                                                      : m_rootWidthInProgress);
}

void Counter::RefreshCardDisplayed() {
    const std::string& character = m_currentCollectedCharacterID;
    // The same character keeps its loaded card. For another one, the old card must be given back
    // before the reference to it is overwritten.
    if (m_loadedCard && m_loadedCard->CharacterID() == character)
        return m_loadedCard->SetCharacterAndRefresh(character);
    UnloadCardDisplayed();
    m_loadedCard = CharacterCardUISystem::Instance().SpawnAndScaleCardToParent(
        *m_cardRoot, character, {CardType::Small, CharacterCardSystem::GetCharacterRarity(character)}, /*quantity=*/1);
}

void Counter::UnloadCardDisplayed() { CharacterCardUISystem::GiveBack(m_loadedCard); }
