#pragma once
#include "core/pools/PrefabPool.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"

// The pool of one kind of card. It fills late in the boot; until then it has no card to give.
class CardUIPool : public PrefabPool<CharacterCardImageLoader> {
public:
    const CharacterCardIdentifier& CardPoolType() const { return m_cardPoolType; }
    bool IsReady() const { return Initialised(); }
    void ReturnToPool(const PooledPrefab<CharacterCardImageLoader>& card);

protected:
    void OnCreate() override { StartRoutine(FillWhenReady()); }

private:
    Routine FillWhenReady();

    CharacterCardIdentifier m_cardPoolType;

    DESCRIBE(CardUIPool, PrefabPool<CharacterCardImageLoader>, m_cardPoolType)
};
