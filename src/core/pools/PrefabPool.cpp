/*
 * Keeps copies of a prefab and lends them out by index. A copy is free under an inactive parent,
 * free but still active, or in use, which means that its index is in neither free list. Take
 * prefers the free active copies, Return adds to them, and OnLateUpdate moves those left over to
 * the inactive side. A copy is switched on or off by changing its parent, not by a flag of its
 * own.
 */
#include "core/pools/PrefabPool.h"
#include "core/pools/PrefabPoolManager.h"
#include "core/systems/SystemRef.h"

namespace Quovell {

REGISTER_TYPE(PrefabPoolType);
REGISTER_TYPE(IPrefabPool);

static Object& MakeParent(std::string name, Object& above, bool active) {
    Object& parent = Object::Make(std::move(name), above);
    parent.SetActive(active);
    return parent;
}

void IPrefabPool::OnCreate() {
    Initialise();
    for (int i = 0; i < m_initialObjectCount; ++i) MakeCopy();
}

void IPrefabPool::Initialise() {
    m_poolDestroyed = false;
    m_objects.clear();
    m_freeInactiveObjects.clear();
    m_freeActiveObjects.clear();

    const std::string type = m_objectPoolType ? m_objectPoolType->ToText() : "";
    for (Side* side : {&m_inactive, &m_active}) {
        side->parent = MakeParent(fmt::format("{}_{}", type, side->name), GetObject(), side->active);
        side->buckets.clear();
    }
    // Rounds up to whole buckets: for 120 copies, room takes the values 0, 50 and 100, so three
    // pairs are made.
    for (int room = 0; room < m_initialObjectCount; room += BucketSize) MakeBucketPair();

    // The pool's reference to the manager stays null until JoinManager runs, so OnDestroy checks
    // it.
    SystemRef<PrefabPoolManager>().InvokeOnValid(Bind<&IPrefabPool::JoinManager>(this));
    m_initialised = true;
}

void IPrefabPool::JoinManager(PrefabPoolManager& manager) {
    m_prefabPoolManager = manager;
    manager.RegisterPool(*this);
}

// Both sides grow together, so that index / BucketSize is a valid bucket on either side.
void IPrefabPool::MakeBucketPair() {
    for (Side* side : {&m_inactive, &m_active}) {
        std::string name = fmt::format("{}_{}", side->parent->Name(), side->buckets.size());
        side->buckets.push_back(MakeParent(std::move(name), *side->parent, side->active));
    }
}

void IPrefabPool::MakeCopy() {
    const int index = MaxObjects();
    // With one bucket, copy 50 gives 50 / 50 = 1, which equals the number of buckets, so the
    // second pair is made first.
    if (index / BucketSize == std::ssize(m_inactive.buckets)) MakeBucketPair();

    Object& copy = m_prefab->Copy(Vector3(0), Quaternion(1, 0, 0, 0));
    copy.SetParent(m_inactive.buckets[index / BucketSize]);
    m_objects.push_back(copy);
    // Each list gets room for all indices, so returning a copy needs no allocation as long as each
    // copy is returned only once.
    for (std::vector<int>* free : {&m_freeInactiveObjects, &m_freeActiveObjects}) free->reserve(m_objects.capacity());
    m_freeInactiveObjects.push_back(index);
}

int IPrefabPool::Take(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    // Grows by a single copy, and only once Initialise has finished.
    if (!HasFreeInstance() && m_resizeWhenFull && m_initialised) MakeCopy();
    if (!HasFreeInstance()) return -1;

    // A copy that is still active already has the right parent, so Move can be skipped.
    const bool isInPlace = !m_freeActiveObjects.empty();
    std::vector<int>& free = isInPlace ? m_freeActiveObjects : m_freeInactiveObjects;
    const int index = free.back();
    free.pop_back();
    if (!isInPlace) Move(index, true);

    CopyAt(index).SetPose(position, rotation);
    CopyAt(index).SetLocalScale(scale);
    m_maxUsedObjects = std::max(m_maxUsedObjects, UsedObjects());
    return index;
}

bool IPrefabPool::IsReturnable(int index) const {
    return !m_poolDestroyed && index >= 0 && index < MaxObjects() && m_objects[index];
}

bool IPrefabPool::Return(int index) {
    if (!IsReturnable(index)) return false;
    m_freeActiveObjects.push_back(index);
    return true;
}

bool IPrefabPool::ReturnAtOnce(int index) {
    if (!IsReturnable(index)) return false;
    m_freeInactiveObjects.push_back(index);
    if (!m_inactive.buckets[index / BucketSize]) return false;
    Move(index, false);
    return true;
}

void IPrefabPool::Move(int index, bool active) {
    if (index >= 0) CopyAt(index).SetParent((active ? m_active : m_inactive).buckets[index / BucketSize]);
}

void IPrefabPool::OnLateUpdate() {
    while (!m_freeActiveObjects.empty()) {
        // The index leaves this list before ReturnAtOnce adds it to the other one. In both lists,
        // it could be handed out twice.
        const int index = m_freeActiveObjects.back();
        m_freeActiveObjects.pop_back();
        ReturnAtOnce(index);
    }
}

void IPrefabPool::OnDestroy() {
    // Set first, so that a return made while the copies are being destroyed is refused.
    m_poolDestroyed = true;
    for (const Ref<Object>& copy : m_objects)
        if (copy) copy->Destroy();
    if (m_prefabPoolManager) m_prefabPoolManager->UnregisterPool(*this);
}

}
