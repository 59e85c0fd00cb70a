#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Sprite.h"

// Keeps the few pictures of the cross-promotion that are in memory, by file name. Counts the users of each picture, and
// destroys it when the last one has released it.
class KVXPromoTexturePool {
public:
    explicit KVXPromoTexturePool(std::size_t maxPoolSize) : m_maxPoolSize(maxPoolSize) {}

    bool PoolHasFreeSpace() const { return m_pool.size() < m_maxPoolSize; }
    // Returns null if the picture isn't in the pool. Otherwise counts the caller as a user, until ReleaseResource().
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
