#include "progress/characters/cards/CardUIPool.h"
#include "core/pools/PrefabPoolManager.h"
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(CardUIPool);

Routine CardUIPool::FillWhenReady() {
    co_await Until(&VriskServer::HasVriskServerInitialised);
    co_await SystemRef<PrefabPoolManager>().WaitOnSystem();
    PrefabPool::OnCreate();
}

void CardUIPool::ReturnToPool(const PooledPrefab<CharacterCardImageLoader>& card) {
    card.instance->GetObject().SetActive(false);
    card.instance->GetObject().SetParent(ActiveObjects(), Keep::Local);
    DespawnInstance(card);
}
