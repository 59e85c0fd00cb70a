#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

class PrefabPoolManager;

// Names a kind of pool, for the PrefabPoolManager to find it by.
class PrefabPoolType : public ScriptableObjectWithGuid {
    DESCRIBE(PrefabPoolType, ScriptableObjectWithGuid)
};

ENUMERATION(ObjectUpdateType, Enable, Disable)
using UpdateSpawnedObjectCallback = Callback<void(ObjectUpdateType)>;

// A copy that is handed out, and its number in the pool. That of a failed spawn is -1.
template <class T> struct PooledPrefab {
    explicit operator bool() const { return bool(instance); }

    Ref<T> instance;
    int index = -1;
};

// All of a PrefabPool that does not depend on its class of copies. Copies are not switched one by one: they move
// between an active and an inactive parent, in buckets of 50. A returned one stays where it is until the late step and
// goes out again first, so one that is returned and taken in a frame never moves.
class IPrefabPool : public Component {
public:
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
    void OnCreate() override; // Initialise, then the first copies; a subclass may call it later instead
    void OnLateUpdate() override;
    void OnDestroy() override;

    void Initialise();
    bool Initialised() const { return m_initialised; }
    Ref<Object> ActiveObjects() const { return m_active.parent; }
    Ref<Object> InactiveObjects() const { return m_inactive.parent; }

    // By the copy's number. Taking answers -1 if none is free; returning answers whether the pool took it.
    int Take(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    bool Return(int index);
    bool ReturnAtOnce(int index);
    void Move(int index, bool active);
    Object& CopyAt(int index) const { return *m_objects[index]; }

    Ref<PrefabPoolType> m_objectPoolType;
    Ref<Object> m_prefab;
    int m_initialObjectCount = 10;
    bool m_resizeWhenFull = false;
    int m_softSizeLimit = 0; // a note of whoever authors it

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
    std::vector<Ref<Object>> m_objects; // every copy, by its number
    std::vector<int> m_freeInactiveObjects, m_freeActiveObjects;
    int m_maxUsedObjects = 0;
    bool m_hasOverflowed = false, m_initialised = false, m_poolDestroyed = false;
    Ref<PrefabPoolManager> m_prefabPoolManager;

    DESCRIBE(IPrefabPool, Component, m_objectPoolType, m_prefab, m_initialObjectCount, m_resizeWhenFull,
             m_softSizeLimit)
};

// A pool of copies of one template, whose root has a T. Each spawn is returned once.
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
    // It stays visible until the late step.
    void DespawnInstance(const PooledPrefab<T>& pooled) {
        if (Return(pooled.index) && m_spawnDespawnCallbackEnabled) Despawned(pooled);
    }
    // For an owner that is being destroyed: the copy leaves at once.
    void OnDestroyDespawnInstance(const PooledPrefab<T>& pooled) {
        if (ReturnAtOnce(pooled.index) && m_spawnDespawnCallbackEnabled) Despawned(pooled);
    }
    void MakeActive(const PooledPrefab<T>& pooled) { Move(pooled.index, true); }
    void MakeInactive(const PooledPrefab<T>& pooled) { Move(pooled.index, false); }

protected:
    // Called only in a subclass that enables them.
    virtual void Spawned(const PooledPrefab<T>&, UpdateSpawnedObjectCallback) {}
    virtual void Despawned(const PooledPrefab<T>&) {}
    void SetSpawnDespawnCallbackEnabled(bool enabled) { m_spawnDespawnCallbackEnabled = enabled; }

private:
    bool m_spawnDespawnCallbackEnabled = false;
};

}

using Quovell::PooledPrefab;
using Quovell::PrefabPool;
