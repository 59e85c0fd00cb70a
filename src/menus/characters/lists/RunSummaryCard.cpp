#include "menus/characters/lists/RunSummaryCard.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardRarityProgressBar.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/characters/cards/CharacterCardUIStackHelper.h"
#include "progress/characters/cards/CharacterCardUISystem.h"

REGISTER_TYPE(RunSummaryCard);

void RunSummaryCard::Initialise(std::string_view characterID, int amountCollected, int cardStackRatio) {
    Unload();
    if (!Characters::Find(characterID)) return;
    SetCardsCollected(amountCollected);
    ShowCard(characterID, amountCollected, cardStackRatio);
    ShowLock(characterID);
}

void RunSummaryCard::Unload() { CharacterCardUISystem::GiveBack(m_internalCard); }

void RunSummaryCard::SetCardsCollected(int cardsCollected) {
    m_cardsCollectedText->SetText("x" + LanguageUtils::FormatNumber(cardsCollected));
}

void RunSummaryCard::ShowCard(std::string_view characterID, int amountCollected, int cardStackRatio) {
    m_internalCard = CharacterCardUISystem::Instance().GetAssignedCard(
        characterID, {CardType::Stacked, Characters::RarityOf(characterID)}, m_root);
    if (!m_internalCard) return;
    m_internalCard->GetObject().MoveFirst();
    m_internalCard->SetQuantityCollected(amountCollected);
    m_internalCard->SetNameActive(true);
    m_internalCard->SetUpgradeIconAllowed(true, /*performCheckAndRefresh=*/true);
    if (const Ref<CharacterCardUIStackHelper> stack = m_internalCard->StackHelper()) {
        stack->ShowQuantity(false);
        stack->ChangeCardRatio(cardStackRatio);
    }
}

void RunSummaryCard::ShowLock(std::string_view characterID) {
    const bool locked = !CharacterState::CharacterUnlocked(characterID);
    m_lockedProgressBar->GetObject().SetActive(locked);
    m_unlockStateIcon->SetEnabled(locked);
    if (!locked) return;

    const CharacterCardSystem& cards = CharacterCardSystem::Instance();
    m_lockedProgressBar->SetValues(float(cards.GetNumberOfCardsInPlayerInventory(characterID)),
                                   float(Characters::UnlockCostOf(characterID)));
    m_lockedProgressBar->ApplyRarity(Characters::RarityOf(characterID));
    m_unlockStateIcon->SetSprite(cards.EnoughInventoryCardsToUnlockCharacter(characterID) ? m_unlockedSprite
                                                                                          : m_lockedSprite);
}
