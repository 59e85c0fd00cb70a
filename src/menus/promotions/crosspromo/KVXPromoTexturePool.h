#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Sprite.h"

// The few pictures of the cross-promotion that are in memory, by their names in the cache. Each lives for as long as
// somebody shows it.
class KVXPromoTexturePool {
public:
    explicit KVXPromoTexturePool(std::size_t maxPoolSize) : m_maxPoolSize(maxPoolSize) {}

    bool PoolHasFreeSpace() const { return m_pool.size() < m_maxPoolSize; }
    // Both count the caller as a user, until ReleaseResource. The first answers none for a picture that is not here.
    Ref<Sprite> GetTextureFromResource(std::string_view name);
    Ref<Sprite> AddResource(std::string name, Texture& texture);
    void ReleaseResource(Ref<Sprite> sprite);

private:
    struct KVXPromoRefCountedTexture {
        std::string name;
        Ref<Sprite> sprite;
        int refCount = 1;
    };

    std::size_t m_maxPoolSize;
    std::vector<KVXPromoRefCountedTexture> m_pool;
};
