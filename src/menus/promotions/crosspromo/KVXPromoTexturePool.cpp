/*
 * Each sprite obtained from GetTextureFromResource() or AddResource() must be given back once
 * through ReleaseResource(), or the count never reaches zero and the picture stays in memory.
 */
#include "menus/promotions/crosspromo/KVXPromoTexturePool.h"

Ref<Sprite> KVXPromoTexturePool::GetTextureFromResource(std::string_view name) {
    const auto entry = std::ranges::find(m_pool, name, &KVXPromoRefCountedTexture::name);
    if (entry == m_pool.end()) return {};
    ++entry->refCount;
    return entry->sprite;
}

// The new entry starts with a count of 1, so the caller is already its first user. The size limit
// isn't enforced here; PoolHasFreeSpace() only reports it.
Ref<Sprite> KVXPromoTexturePool::AddResource(std::string name, Texture& texture) {
    m_pool.push_back({std::move(name), Sprite::Covering(texture)});
    return m_pool.back().sprite;
}

void KVXPromoTexturePool::ReleaseResource(Ref<Sprite> sprite) {
    if (!sprite) return;
    const auto entry = std::ranges::find(m_pool, sprite, &KVXPromoRefCountedTexture::sprite);
    if (entry == m_pool.end() || --entry->refCount > 0) return;
    // The parameter is a Ref of its own, so the sprite can still be reached after its entry is
    // gone.
    m_pool.erase(entry);
    sprite->GetTexture()->Destroy();
    sprite->Destroy();
}
