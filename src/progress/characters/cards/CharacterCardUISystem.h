#pragma once
#include "core/systems/ISystem.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardIdentifier.h"

namespace engine {
class Rectangle;
}
class CardUIPool;
class CharacterCardImageLoader;

// Gives screens their character cards, either from a pool or as new objects. A screen must give each card back with
// UnloadCard before the card's parent is destroyed. Application-wide system.
class CharacterCardUISystem : public PlainSystem {
public:
    using Card = CharacterCardImageLoader;
    using CardType = ::CardType;

    static CharacterCardUISystem& Instance();
    static Ref<CharacterCardUISystem> Find(); // null before the boot and after the shutdown
    CharacterCardUISystem();

    // Sets the card objects that are cloned to create new cards. If two of them have the same identifier, the first is
    // used.
    void SetupPrefabLibrary(std::span<const Ref<Card>> cards);
    void SetupCharacterImageOffsets(std::vector<CharacterImageOffset> offsets) { m_cardOffsets = std::move(offsets); }
    void SetupCardPools(std::span<const Ref<CardUIPool>> pools);

    Vector2 GetCharacterUnlockedPositionOffset(std::string_view id) const {
        return OffsetOf(id).UnlockedPositionOffset;
    }
    Vector2 GetCharacterLockedPositionOffset(std::string_view id) const { return OffsetOf(id).LockedPositionOffset; }
    Vector2 GetCharacterScaleOverride(std::string_view id) const { return OffsetOf(id).ScaleOverride; }
    Ref<CardUIPool> GetCardPool(CharacterCardIdentifier kind) const;
    Ref<Card> GetCardTemplate(CharacterCardIdentifier kind) const;
    Ref<Card> GetCardTemplateClone(CharacterCardIdentifier kind, Ref<Object> parent) const;

    // Returns a card that shows the default character until the caller sets another character. Returns null and logs an
    // error if this kind of card doesn't exist.
    Ref<Card> GetLoadedCardPrefab(CharacterCardIdentifier kind, Ref<Object> parent);
    // Like GetLoadedCardPrefab, but the card shows this character.
    Ref<Card> GetAssignedCard(std::string_view characterID, CharacterCardIdentifier kind, Ref<Object> parent);
    // Returns a card that is scaled to fit into the parent. If `showQuantity` is true, the card shows the number
    // `quantity`.
    Ref<Card> SpawnAndScaleCardToParent(Object& parent, std::string_view characterID, CharacterCardIdentifier kind,
                                        int quantity, bool showQuantity = true);
    Ref<Card> Debug_SpawnAndScaleUnpooledCardToParent(Object&, std::string_view, CharacterCardIdentifier, int) {
        return {};
    }
    static float GetScaleFactor(const Rectangle& card, const Rectangle& parent);

    // Puts the card back into its pool, or destroys the card if it has no pool. Returns false and logs an error if the
    // card didn't come from this system.
    bool UnloadCard(Card& card);
    // Like UnloadCard, but also sets `card` to null. `card` may be null already.
    template <class View> static void GiveBack(Ref<View>& card) {
        if (const Ref<View> held = std::exchange(card, {}); held && Find()) Find()->UnloadCard(*held);
    }
    void UnloadAllCards(); // puts all cards that came from pools back into their pools

private:
    struct HandedOut {
        Ref<Card> card;
        Ref<CardUIPool> pool; // null if the card was created without a pool
        int index = -1;
    };

    void ShutdownSystem();
    CharacterImageOffset OffsetOf(std::string_view characterID) const;
    HandedOut TakeCard(CharacterCardIdentifier kind) const;
    static void SetCardToDefaultState(Card& card);
    static void ResetLocalTransformAndApplyScale(Object& object, float scaleFactor);

    std::map<CharacterCardIdentifier, Ref<Card>> m_cardsLibrary;
    std::map<CharacterCardIdentifier, Ref<CardUIPool>> m_pools;
    std::vector<CharacterImageOffset> m_cardOffsets;
    std::vector<HandedOut> m_handedOut;
    bool m_isShuttingDown = false;
};
