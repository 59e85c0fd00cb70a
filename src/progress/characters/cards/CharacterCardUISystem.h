#pragma once
#include "core/systems/ISystem.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardIdentifier.h"

namespace engine {
class Rectangle;
}
class CardUIPool;
class CharacterCardImageLoader;

// Hands out the views of character cards, from the pool of their kind or else as copies of its template, and takes them
// back. Whoever has one gives it back before its parent is destroyed. A system of the application.
class CharacterCardUISystem : public PlainSystem {
public:
    using Card = CharacterCardImageLoader;
    using CardType = ::CardType;

    static CharacterCardUISystem& Instance();
    static Ref<CharacterCardUISystem> Find(); // none before the boot and after the shutdown
    CharacterCardUISystem();

    // For the library. Of two entries for one kind or character the first counts.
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

    // Each gives none, and an error, for a kind without a template.
    Ref<Card> GetLoadedCardPrefab(CharacterCardIdentifier kind, Ref<Object> parent);
    Ref<Card> GetAssignedCard(std::string_view characterID, CharacterCardIdentifier kind, Ref<Object> parent);
    // As large as fits into the parent. `showQuantity` is for the number on a stack.
    Ref<Card> SpawnAndScaleCardToParent(Object& parent, std::string_view characterID, CharacterCardIdentifier kind,
                                        int quantity, bool showQuantity = true);
    // Switched off: it gives none.
    Ref<Card> Debug_SpawnAndScaleUnpooledCardToParent(Object&, std::string_view, CharacterCardIdentifier, int) {
        return {};
    }
    static float GetScaleFactor(const Rectangle& card, const Rectangle& parent);

    // False, and an error, for a card that it has not handed out.
    bool UnloadCard(Card& card);
    // The same for a holder's field, which may be none and is cleared.
    template <class View> static void GiveBack(Ref<View>& card) {
        if (const Ref<View> held = std::exchange(card, {}); held && Find()) Find()->UnloadCard(*held);
    }
    void UnloadAllCards(); // the pooled ones

private:
    struct HandedOut {
        Ref<Card> card;
        Ref<CardUIPool> pool; // none for a copy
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
