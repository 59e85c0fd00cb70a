#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

class PrefabPoolManager;

// Identifies a type of pool, so that the PrefabPoolManager can find it.
class PrefabPoolType : public ScriptableObjectWithGuid {
    DESCRIBE(PrefabPoolType, ScriptableObjectWithGuid)
};

ENUMERATION(ObjectUpdateType, Enable, Disable)
using UpdateSpawnedObjectCallback = Callback<void(ObjectUpdateType)>;

// A copy of a prefab that was taken from a pool, and its index in the pool. The index is -1 if no copy was free.
template <class T> struct PooledPrefab {
    explicit operator bool() const { return bool(instance); }

    Ref<T> instance;
    int index = -1;
};

// The part of PrefabPool that does not depend on its template parameter. If a copy of the prefab is put back into the
// pool, it stays active until OnLateUpdate, because an active copy can be reused faster.
class IPrefabPool : public Component {
public:
    // The maximum number of copies of the prefab that share one parent object.
    static constexpr int BucketSize = 50;

    Ref<PrefabPoolType> ObjectPoolType() const { return m_objectPoolType; }
    int MaxObjects() const { return int(m_objects.size()); }
    int PoolSize() const { return MaxObjects(); }
    int FreeObjects() const { return int(m_freeActiveObjects.size() + m_freeInactiveObjects.size()); }
    int UsedObjects() const { return MaxObjects() - FreeObjects(); }
    int MaxUsedObjects() const { return m_maxUsedObjects; }
    bool HasFreeInstance() const { return FreeObjects() > 0; }
    bool HasOverflowed() const { return m_hasOverflowed; }
    void MarkOverflow() { m_hasOverflowed = true; }

protected:
    void OnCreate() override; // fills the pool with copies of the prefab
    void OnLateUpdate() override;
    void OnDestroy() override;

    void Initialise();
    bool Initialised() const { return m_initialised; }
    Ref<Object> ActiveObjects() const { return m_active.parent; }
    Ref<Object> InactiveObjects() const { return m_inactive.parent; }

    // Takes an unused copy of the prefab from the pool. Returns the index of the copy, or -1 if all copies are in use.
    int Take(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    // Puts a copy of the prefab back into the pool, which deactivates the copy in OnLateUpdate. Returns false if the
    // copy does not exist or the pool has been destroyed.
    bool Return(int index);
    // Like Return, but deactivates the copy at once.
    bool ReturnAtOnce(int index);
    void Move(int index, bool active);
    Object& CopyAt(int index) const { return *m_objects[index]; }

    Ref<PrefabPoolType> m_objectPoolType;
    Ref<Object> m_prefab;
    int m_initialObjectCount = 10;
    bool m_resizeWhenFull = false;
    int m_softSizeLimit = 0; // a note for authors of content; not used by the game

private:
    struct Side {
        std::string_view name;
        bool active;
        Ref<Object> parent;
        std::vector<Ref<Object>> buckets;
    };

    void MakeBucketPair();
    void MakeCopy();
    bool IsReturnable(int index) const;
    void JoinManager(PrefabPoolManager& manager);

    Side m_inactive{"InactiveObjects", false}, m_active{"ActiveObjects", true};
    std::vector<Ref<Object>> m_objects; // all copies of the prefab
    std::vector<int> m_freeInactiveObjects, m_freeActiveObjects;
    int m_maxUsedObjects = 0;
    bool m_hasOverflowed = false, m_initialised = false, m_poolDestroyed = false;
    Ref<PrefabPoolManager> m_prefabPoolManager;

    DESCRIBE(IPrefabPool, Component, m_objectPoolType, m_prefab, m_initialObjectCount, m_resizeWhenFull,
             m_softSizeLimit)
};

// A pool of copies of one prefab. The root object of the prefab needs a component T. Each copy must be returned only
// once.
template <class T> class PrefabPool : public IPrefabPool {
public:
    PooledPrefab<T> SpawnInstance(const Vector3& position, const Quaternion& rotation, const Vector3& scale,
                                  float scaleMultiplier = 1, UpdateSpawnedObjectCallback callback = {}) {
        const int index = Take(position, rotation, scale * scaleMultiplier);
        if (index < 0) return {};
        const PooledPrefab<T> pooled{CopyAt(index).template Get<T>(), index};
        if (m_spawnDespawnCallbackEnabled) Spawned(pooled, callback);
        return pooled;
    }
    // Puts a copy back into the pool. The copy stays visible until OnLateUpdate.
    void DespawnInstance(const PooledPrefab<T>& pooled) {
        if (Return(pooled.index) && m_spawnDespawnCallbackEnabled) Despawned(pooled);
    }
    // Deactivates the copy at once. Call this if the owner of the copy is being destroyed.
    void OnDestroyDespawnInstance(const PooledPrefab<T>& pooled) {
        if (ReturnAtOnce(pooled.index) && m_spawnDespawnCallbackEnabled) Despawned(pooled);
    }
    void MakeActive(const PooledPrefab<T>& pooled) { Move(pooled.index, true); }
    void MakeInactive(const PooledPrefab<T>& pooled) { Move(pooled.index, false); }

protected:
    // Called for each copy that is taken from the pool, but only if a subclass has called
    // SetSpawnDespawnCallbackEnabled(true).
    virtual void Spawned(const PooledPrefab<T>&, UpdateSpawnedObjectCallback) {}
    virtual void Despawned(const PooledPrefab<T>&) {}
    void SetSpawnDespawnCallbackEnabled(bool enabled) { m_spawnDespawnCallbackEnabled = enabled; }

private:
    bool m_spawnDespawnCallbackEnabled = false;
};

}

using Quovell::PooledPrefab;
using Quovell::PrefabPool;
