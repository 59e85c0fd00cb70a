#include "progress/characters/cards/CharacterCardUILibrary.h"
#include "progress/characters/cards/CardUIPool.h"
#include "progress/characters/cards/CharacterCardUISystem.h"

REGISTER_TYPE(CharacterCardUILibrary);

void CharacterCardUILibrary::OnCreate() {
    CharacterCardUISystem::Instance().SetupPrefabLibrary(m_cards);
    CharacterCardUISystem::Instance().SetupCharacterImageOffsets(m_cardOffsets);
    StartRoutine(SetupPools());
}

Routine CharacterCardUILibrary::SetupPools() {
    for (const Ref<CardUIPool>& pool : m_cardPools) co_await Until([&] { return pool->IsReady(); });
    CharacterCardUISystem::Instance().SetupCardPools(m_cardPools);
}
