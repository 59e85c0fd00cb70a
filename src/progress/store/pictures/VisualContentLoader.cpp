/*
 * Shows one visual at a time under a parent object: a store entry's picture, a full character
 * image or a character card. PlaceVisual first removes the old visual, then stores the scale and
 * quantity settings that the placing methods read. Sprites go into a copied container that this
 * class destroys, while cards are borrowed from CharacterCardUISystem and go back to it in Unload.
 */
#include "progress/store/pictures/VisualContentLoader.h"
#include "core/systems/ProcessManager.h"
#include "engine/assets/Resources.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include <utility>

namespace {

void ScaleAndPlaceContainer(Object& container, Object& parent, float scale) {
    // The parent is set first, because the local values that follow are relative to it.
    container.SetParent(parent, Keep::Local);
    container.SetLocalScale(Vector3(scale));
    container.SetLocalPosition({});
    container.SetLocalRotation(noRotation);
}

}

Ref<Object> VisualContentLoader::PlaceVisual(Object& parent, const RequestedVisualData& request, bool showQuantity) {
    Unload();
    m_scaleMultiplier = request.scaleMultiplier;
    m_showQuantity = showQuantity;

    const VisualTypes type = request.visualType;
    // A request whose matching data is missing places nothing, but the previous visual has already
    // been removed by then.
    if (type == VisualTypes::StoreEntry && request.storeEntryRequest)
        PlaceStoreEntryVisual(parent, *request.storeEntryRequest);
    else if (type == VisualTypes::FullCharacterImage && !IsBlank(request.characterID))
        PlaceSprite(parent, m_characterFullImageLoader.LoadSprite(request.characterID));
    else if (type == VisualTypes::CharacterCard && request.cardRequest) PlaceCardVisual(parent, *request.cardRequest);
    return GetLoadedVisual();
}

void VisualContentLoader::PlaceStoreEntryVisual(Object& parent, const StoreContent::StoreEntry& entry) {
    if (entry.m_type != StoreContent::EntryType::CharacterCards)
        return PlaceSprite(parent, m_storeContentImageLoader.LoadSprite(entry));
    PlaceCardVisual(parent, {.characterID = entry.m_character,
                             .cardType = CharacterCardUISystem::CardType::Stacked,
                             .quantity = entry.m_awards.m_playerCharacterCards});
}

// Requests without pooling place nothing. The card's own rarity, if given, takes precedence over
// the character's. With a multiplier of 0.5 the card is scaled to 0.25, whereas a sprite would be
// scaled to 0.5.
void VisualContentLoader::PlaceCardVisual(Object& parent, const CardRequestData& card) {
    if (!card.usePooling) return;
    const CharacterCardIdentifier kind{card.cardType, card.rarity.value_or(Characters::RarityOf(card.characterID))};
    const Ref<CharacterCardImageLoader> view = CharacterCardUISystem::Instance().SpawnAndScaleCardToParent(
        parent, card.characterID, kind, card.quantity, m_showQuantity);
    if (view) m_currentCard = view->GetObject();
    // The multiplier is squared on purpose: the screens with cards choose their multipliers to suit this.
    if (m_currentCard) ScaleAndPlaceContainer(*m_currentCard, parent, m_scaleMultiplier * m_scaleMultiplier);
}

// The container is created even if `sprite` is null, so a failed load still leaves an object to
// unload.
void VisualContentLoader::PlaceSprite(Object& parent, Ref<Sprite> sprite) {
    m_loadedSpriteContainer = Resources::Load<Object>(SpriteContainerTemplatePath)->Copy();
    m_loadedSpriteContainer->Get<Image>().SetSprite(sprite);
    ScaleAndPlaceContainer(*m_loadedSpriteContainer, parent, m_scaleMultiplier);
}

void VisualContentLoader::Unload() {
    // The members are emptied before anything is released, so a second call finds no card or
    // container to release again.
    const Ref<Object> card = std::exchange(m_currentCard, {}), container = std::exchange(m_loadedSpriteContainer, {});
    // The card system may already be gone, for which the null check is needed; the card is then
    // just forgotten.
    const auto cards = card ? ProcessManager::GetSystemSafe<CharacterCardUISystem>() : nullptr;
    if (cards) cards->UnloadCard(card->Get<CharacterCardImageLoader>());
    if (container) container->Destroy();
    m_characterFullImageLoader.UnloadSprite();
    m_storeContentImageLoader.UnloadSprite();
}
