#pragma once

#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "progress/store/StoreContent.h"
#include "progress/store/pictures/StoreContentImageLoader.h"
#include <optional>
#include <string>
#include <string_view>

// Places a picture on a screen: the picture of a store entry, a character's portrait or a character card. Owned by the
// screen.
class VisualContentLoader {
public:
    static constexpr std::string_view SpriteContainerTemplatePath = "Prefabs/UI/[Prefab] Sprite Container";

    ENUMERATION(VisualTypes, StoreEntry, FullCharacterImage, CharacterCard)

    struct CardRequestData {
        std::string characterID;
        std::optional<CharacterCardRarity> rarity; // default: the character's rarity
        CharacterCardUISystem::CardType cardType = CharacterCardUISystem::CardType::Small;
        int quantity = 0;
        bool usePooling = true;
    };
    // The picture that PlaceVisual shows: the picture of a store entry, a character's portrait or a card. Only the
    // fields for the chosen `visualType` are used.
    struct RequestedVisualData {
        VisualTypes visualType = VisualTypes::StoreEntry;
        std::optional<CardRequestData> cardRequest;
        const StoreContent::StoreEntry* storeEntryRequest = nullptr;
        std::string characterID;
        float scaleMultiplier = 1;
    };

    ~VisualContentLoader() { Unload(); }

    // Shows a picture in place of the previous one. Returns null for an empty request. A missing picture gives an empty
    // image.
    Ref<Object> PlaceVisual(Object& parent, const RequestedVisualData& request, bool showQuantity);
    void Unload();
    Ref<Object> GetLoadedVisual() const { return m_currentCard ? m_currentCard : m_loadedSpriteContainer; }

private:
    void PlaceStoreEntryVisual(Object& parent, const StoreContent::StoreEntry& entry);
    void PlaceCardVisual(Object& parent, const CardRequestData& card);
    void PlaceSprite(Object& parent, Ref<Sprite> sprite);

    StoreContentImageLoader m_storeContentImageLoader;
    CharacterFullImageLoader m_characterFullImageLoader;
    Ref<Object> m_currentCard, m_loadedSpriteContainer;
    float m_scaleMultiplier = 1;
    bool m_showQuantity = true;
};
