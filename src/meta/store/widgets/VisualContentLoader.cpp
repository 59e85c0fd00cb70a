#include "meta/store/widgets/VisualContentLoader.h"

#include <utility>

#include "core/systems/ProcessManager.h"
#include "engine/assets/Resources.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "online/server/VriskServer.h"
#include "online/tuning/GameData.h"

namespace {

CharacterCardRarity RarityOf(std::string_view characterID) {
    const auto* data =
        ProcessManager::GetSystem<VriskServer>()->GetGameData().Characters().GetCharacterData(characterID);
    return data ? data->cardRarity : CharacterCardRarity::Common;
}

void ScaleAndPlaceContainer(Object& container, Object& parent, float scale) {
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
    if (type == VisualTypes::StoreEntry && request.storeEntryRequest)
        PlaceStoreEntryVisual(parent, *request.storeEntryRequest);
    else if (type == VisualTypes::FullCharacterImage && !IsBlank(request.characterID))
        PlaceSprite(parent, m_characterFullImageLoader.LoadSprite(request.characterID));
    else if (type == VisualTypes::CharacterCard && request.cardRequest) PlaceCardVisual(parent, *request.cardRequest);
    return GetLoadedVisual();
}

void VisualContentLoader::PlaceStoreEntryVisual(Object& parent, const StoreContent::StoreEntry& entry) {
    if (entry.type != StoreContent::EntryType::CharacterCards)
        return PlaceSprite(parent, m_storeContentImageLoader.LoadSprite(entry));
    PlaceCardVisual(parent, {.characterID = entry.characterID,
                             .cardType = CharacterCardUISystem::CardType::Stacked,
                             .quantity = entry.AwardedCharacterCards()});
}

void VisualContentLoader::PlaceCardVisual(Object& parent, const CardRequestData& card) {
    if (!card.usePooling) return;
    m_currentCard = ProcessManager::GetSystem<CharacterCardUISystem>()->SpawnAndScaleCardToParent(
        card.characterID, card.cardType, card.rarity ? *card.rarity : RarityOf(card.characterID), parent, card.quantity,
        m_showQuantity);
    // The screens that show cards count on the multiplier being applied twice.
    if (m_currentCard) ScaleAndPlaceContainer(*m_currentCard, parent, m_scaleMultiplier * m_scaleMultiplier);
}

void VisualContentLoader::PlaceSprite(Object& parent, Ref<Sprite> sprite) {
    m_loadedSpriteContainer = Resources::Load<Object>(SpriteContainerTemplatePath)->Copy();
    m_loadedSpriteContainer->Get<Image>().SetSprite(sprite);
    ScaleAndPlaceContainer(*m_loadedSpriteContainer, parent, m_scaleMultiplier);
}

void VisualContentLoader::Unload() {
    const Ref<Object> card = std::exchange(m_currentCard, {}), container = std::exchange(m_loadedSpriteContainer, {});
    const auto cards = card ? ProcessManager::GetSystemSafe<CharacterCardUISystem>() : nullptr;
    if (cards) cards->UnloadCard(*card);
    if (container) container->Destroy();
    m_characterFullImageLoader.UnloadSprite();
    m_storeContentImageLoader.UnloadSprite();
}
