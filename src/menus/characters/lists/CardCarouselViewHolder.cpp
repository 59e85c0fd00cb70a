/*
 * Fills a list item with a full-sized card from CharacterCardUISystem and gives the card back when
 * the item is unloaded. UpdateView swaps the card, and RefreshCard works on whichever card is
 * loaded at that moment, if there is one.
 */
#include "menus/characters/lists/CardCarouselViewHolder.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardUISystem.h"

Ref<CharacterCardFullSized> CardCarouselViewHolder::LoadedCard() const { return m_loadedCard; }

void CardCarouselViewHolder::UpdateView(const RolvoBaseModel& model) {
    const auto* card = dynamic_cast<const CharacterCardModel*>(&model);
    if (!card) return QVOutput::LogError("Invalid model passed into UpdateView.");
    // Gives back the previous card before m_loadedCard is overwritten below; otherwise the
    // reference to it would be lost.
    UnloadView();
    Root().GetObject().SetName("Carousel Card (" + card->CharacterID + ")");
    m_loadedCard = CharacterCardUISystem::Instance()
                       .SpawnAndScaleCardToParent(Root().GetObject(), card->CharacterID,
                                                  {CardType::LargeFull, card->Rarity}, card->AmountCollected)
                       .As<CharacterCardFullSized>();
    // The reference is also null if the spawned card is of another class than
    // CharacterCardFullSized.
    if (!m_loadedCard) return;
    m_loadedCard->AddButtonClickCallback(m_onClickCallback);
    m_loadedCard->SetUpgradeIconAllowed(true, /*performCheckAndRefresh=*/true);
}

void CardCarouselViewHolder::RefreshCard(bool checkUpgrades) {
    if (m_loadedCard) m_loadedCard->RefreshCardElements(checkUpgrades);
}

void CardCarouselViewHolder::UnloadView() { CharacterCardUISystem::GiveBack(m_loadedCard); }
