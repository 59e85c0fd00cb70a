#pragma once
#include "core/pools/PrefabPool.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"

// Object pool for one kind of character card. It is filled late in the boot; IsReady returns false until then.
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
