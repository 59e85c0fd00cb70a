/*
 * Reuses copies of template objects instead of making and destroying them each time. Spawn takes
 * an idle instance of the template's sub-pool or copies a new one, numbers the hand-out, activates
 * the object and tells its Pooled components. Return does the reverse and puts the instance back
 * on the idle list. The sub-pools own the instances, while m_instances and the idle lists only
 * point to them, so Forget and Dissolve must keep these in step. Callbacks can change the pool in
 * the middle of a method, which is why instances and sub-pools are looked up again after such
 * calls.
 */
#include "engine/scene/SpawnPool.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include <algorithm>
#include <ranges>

namespace engine {

REGISTER_TYPE(SpawnPool);

namespace {

struct AllPools {
    std::vector<Ref<SpawnPool>> pools;
};

}

Ref<SpawnPool> SpawnPool::Named(std::string_view name) {
    // Search the newest pool first, because a replaced pool of the same name exists until the end of the frame.
    for (const Ref<SpawnPool>& pool : std::views::reverse(Shared<AllPools>().pools))
        if (pool && pool->PoolName() == name) return pool;
    return {};
}

SpawnPool& SpawnPool::FindOrMake(std::string_view name) {
    const Ref<SpawnPool> found = Named(name);
    return found ? *found : Object::Make(std::string(name)).Add<SpawnPool>();
}

void SpawnPool::OnCreate() {
    std::vector<Ref<SpawnPool>>& pools = Shared<AllPools>().pools;
    // Drops the references to pools that are gone, so the shared list doesn't grow with each pool
    // that is made.
    std::erase(pools, nullptr);
    pools.push_back(this);
    for (const Rules& rules : m_subPools) AddSubPool(rules);
}

void SpawnPool::OnDestroy() { Clear(); }

void SpawnPool::AddSubPool(const Rules& rules) {
    if (!rules.source) return LogError("{}: a sub-pool without a template", ToText());
    SubPoolFor(*rules.source).rules = rules;
    // The limit also caps the preloading: with preload 10 and limit 4, only 4 instances are made.
    const int wanted = rules.limited ? std::min(rules.preload, rules.limit) : rules.preload;
    // The count rises even if a copy fails, so the loop ends. The template is checked each time
    // because making an instance may destroy it.
    for (int count = InstanceCount(*rules.source); count < wanted && rules.source; ++count) Preload(*rules.source);
}

void SpawnPool::Preload(Object& source) {
    const Ref<Object> object = MakeInstance(source, source.LocalPosition(), source.LocalRotation());
    if (object) object->SetActive(true); // runs OnCreate() now, so that it doesn't delay the frame of the first spawn
    if (object) object->SetActive(false);
    // Activating the object may have destroyed it or removed it from the pool, so only an instance
    // that is still known becomes idle.
    if (Instance* instance = FindInstance(object)) instance->pool->idle.push_back(instance);
}

void SpawnPool::RemoveSubPool(std::string_view templateName) {
    const auto found = std::ranges::find(m_pools, templateName, &SubPool::name);
    if (found == m_pools.end()) return;
    Dissolve(**found);
    m_pools.erase(found);
}

void SpawnPool::Clear() {
    for (const auto& pool : m_pools) Dissolve(*pool);
    m_pools.clear();
}

void SpawnPool::Dissolve(SubPool& pool) {
    for (const auto& instance : pool.instances) {
        if (instance->object) instance->object->Destroy();
        // The entry must go before the caller deletes the sub-pool, which owns the instance that
        // the entry points to.
        m_instances.erase(instance->id);
    }
}

void SpawnPool::DestroyIdle() {
    for (const auto& pool : m_pools) DestroyIdle(*pool, 0);
}

void SpawnPool::DestroyIdle(SubPool& pool, std::size_t keep) {
    // Forget takes the instance off the idle list, which moves the loop forward. With 8 idle
    // instances and `keep` 3, the last 5 are destroyed.
    while (pool.idle.size() > keep) {
        if (const Ref<Object> object = pool.idle.back()->object) object->Destroy();
        Forget(*pool.idle.back());
    }
}

Ref<Object> SpawnPool::Spawn(Ref<Object> source) {
    return source ? Spawn(source, source->Position(), source->Rotation()) : nullptr;
}

Ref<Object> SpawnPool::Spawn(Ref<Object> source, const Vector3& position, const Quaternion& rotation) {
    if (!source) return {};
    // The returned instance lands on the idle list, where TakeIdle finds it below. With
    // m_destroyReturned it is destroyed instead, and its place in the sub-pool becomes free for a
    // new copy.
    if (SubPool& pool = SubPoolFor(*source); pool.rules.reuseOldest && IsFull(pool)) Return(Oldest(pool));
    if (!source) return {};

    // Look up the sub-pool only now: Return() calls OnDespawned, which may have removed the sub-pool.
    SubPool& pool = SubPoolFor(*source);
    Ref<Object> object = TakeIdle(pool);
    if (object) {
        object->SetPose(position, rotation);
        object->SetLocalScale(source->LocalScale());
    } else if (IsFull(pool)) {
        if (pool.rules.log) LogWarning("{}: all {} of {} are handed out", ToText(), pool.rules.limit, pool.name);
        return {};
    } else {
        if (pool.rules.log) LogInfo("{}: one more {}", ToText(), pool.name);
        object = MakeInstance(*source, position, rotation);
    }

    // Numbers start at 1, because 0 means idle. The number is set before the activation, so
    // OnEnable can already return the object.
    if (Instance* instance = FindInstance(object)) instance->handOut = ++m_handOuts;
    if (object) object->SetActive(true);
    // Look up the instance again: SetActive() calls OnEnable, which may have removed the instance from the pool.
    if (const Instance* instance = FindInstance(object); instance && instance->handOut)
        Tell(*instance, &Pooled::OnSpawned);
    return object;
}

void SpawnPool::Return(Ref<Object> object) {
    Instance* instance = FindInstance(object);
    // The `returning` flag stops a second Return of the same object from within OnDespawned or the
    // deactivation.
    if (!instance || !instance->handOut || std::exchange(instance->returning, true)) return;
    Tell(*instance, &Pooled::OnDespawned);
    if (object) object->SetActive(false);
    // The object may have been moved to another parent while it was in use. The callbacks above
    // may also have destroyed it or this pool, so both are checked.
    if (object && Ref(this)) object->SetParent(GetObject(), Keep::Local);

    instance = FindInstance(object);
    if (!instance) return;
    if (m_destroyReturned) {
        object->Destroy();
        return Forget(*instance);
    }
    instance->handOut = 0;
    instance->returning = false;
    instance->pool->idle.push_back(instance);
    // One Cull routine serves all sub-pools, so no second one is started while it runs.
    if (instance->pool->rules.cullIdle && !m_culling) m_culling = engine::StartRoutine(*this, Cull());
}

void SpawnPool::Return(Ref<Object> object, float afterSeconds) {
    if (const Instance* instance = FindInstance(object); instance && instance->handOut)
        engine::StartRoutine(*this, ReturnLater(object, instance->handOut, afterSeconds));
}

Routine SpawnPool::ReturnLater(Ref<Object> object, std::uint64_t handOut, float seconds) {
    co_await Seconds(seconds);
    // The number tells one use of an instance from the next. If hand-out 7 was returned early and
    // the object was spawned again as 9, the delayed return for 7 does nothing.
    if (const Instance* instance = FindInstance(object); instance && instance->handOut == handOut) Return(object);
}

void SpawnPool::ReturnAll() {
    // Works on a copy of the list, because the callbacks of Return may change the pool.
    const PooledList<Ref<Object>> handedOut = HandedOut();
    for (const Ref<Object>& object : std::views::reverse(handedOut)) Return(object);
}

Routine SpawnPool::Cull() {
    constexpr double interval = 1;
    constexpr int atATime = 5;
    // Each round resets `tooMany`, and a sub-pool that still has too many idle instances sets it
    // again. With 12 idle and preload 2, the first round leaves 7 and the second leaves 2, which
    // ends the routine. A later Return starts a new one.
    for (bool tooMany = true; std::exchange(tooMany, false);) {
        co_await Seconds(interval);
        for (const auto& pool : m_pools) {
            if (!pool->rules.cullIdle) continue;
            // The 0 keeps a negative number from turning into a huge unsigned one.
            DestroyIdle(*pool, std::max({int(pool->idle.size()) - atATime, pool->rules.preload, 0}));
            tooMany |= int(pool->idle.size()) > std::max(pool->rules.preload, 0);
        }
    }
}

PooledList<Ref<Object>> SpawnPool::Templates() const {
    PooledList<Ref<Object>> templates;
    for (const auto& pool : m_pools)
        if (pool->rules.source) templates.push_back(pool->rules.source);
    return templates;
}

Ref<Object> SpawnPool::FindTemplate(std::string_view name) const {
    for (const auto& pool : m_pools)
        if (pool->name == name && pool->rules.source) return pool->rules.source;
    return {};
}

PooledList<Ref<Object>> SpawnPool::Instances() const {
    PooledList<Ref<Object>> objects;
    for (const auto& pool : m_pools)
        for (const auto& instance : pool->instances)
            if (instance->object) objects.push_back(instance->object);
    return objects;
}

PooledList<Ref<Object>> SpawnPool::HandedOut() const {
    PooledList<Ref<Object>> objects = Instances();
    // Must come before the sort, which uses the result of FindInstance without a check.
    std::erase_if(objects, [this](Ref<Object> object) { return !IsHandedOut(object); });
    std::ranges::sort(objects, {}, [this](Ref<Object> object) { return FindInstance(object)->handOut; });
    return objects;
}

int SpawnPool::InstanceCount(const Object& source) const {
    const SubPool* pool = FindSubPool(source);
    return pool ? int(std::ranges::count_if(pool->instances,
                                            [](const auto& instance) { return bool(instance->object); }))
                : 0;
}

bool SpawnPool::Owns(Ref<Object> object) const { return FindInstance(object); }

bool SpawnPool::IsHandedOut(Ref<Object> object) const {
    const Instance* instance = FindInstance(object);
    return instance && instance->handOut;
}

SpawnPool::SubPool* SpawnPool::FindSubPool(const Object& source) const {
    for (const auto& pool : m_pools)
        if (pool->rules.source.Get() == &source) return pool.get();
    return nullptr;
}

SpawnPool::SubPool& SpawnPool::SubPoolFor(Object& source) {
    if (SubPool* pool = FindSubPool(source)) return *pool;
    // The name is copied, so RemoveSubPool can still find the sub-pool when the template is gone.
    return *m_pools.emplace_back(new SubPool{{.source = source, .preload = 0}, source.Name()});
}

SpawnPool::Instance* SpawnPool::FindInstance(Ref<Object> object) const {
    const auto found = object ? m_instances.find(object->InstanceId()) : m_instances.end();
    return found == m_instances.end() ? nullptr : found->second;
}

Ref<Object> SpawnPool::MakeInstance(Object& source, const Vector3& position, const Quaternion& rotation) {
    const Ref<Object> object = source.Copy(position, rotation, GetObject());
    if (!object) return {};
    // Looked up after the copy is made, because the sub-pool may have been removed or added
    // meanwhile.
    SubPool& pool = SubPoolFor(source);
    ForgetGone(pool);
    // The listeners are collected once, so Pooled components that are added to the object later
    // are not told.
    const auto& instance = pool.instances.emplace_back(
        new Instance{object, object->InstanceId(), &pool, object->FindAllBelow<Pooled>(Include::Inactive)});
    // Makes room for all instances in advance, so putting one back on the idle list needs no
    // allocation.
    pool.idle.reserve(pool.instances.capacity());
    m_instances[instance->id] = instance.get();
    return object;
}

Ref<Object> SpawnPool::TakeIdle(SubPool& pool) {
    // Takes the instance that was returned last. Instances that other code has destroyed or marked
    // for destruction are forgotten on the way.
    while (!pool.idle.empty()) {
        Instance& instance = *pool.idle.back();
        pool.idle.pop_back();
        if (instance.object && !instance.object->MarkedToGo()) return instance.object;
        Forget(instance);
    }
    return {};
}

bool SpawnPool::IsFull(SubPool& pool) {
    if (!pool.rules.limited) return false;
    // Instances that were destroyed elsewhere must not count towards the limit.
    ForgetGone(pool);
    return pool.idle.empty() && int(pool.instances.size()) >= pool.rules.limit;
}

Ref<Object> SpawnPool::Oldest(const SubPool& pool) const {
    // Idle instances have the number 0 and would win, so this gives the right result only when
    // none is idle, as after IsFull. With a limit of 0 there may be no instance at all, and the
    // result is null.
    const auto oldest = std::ranges::min_element(pool.instances, {}, &Instance::handOut);
    return oldest == pool.instances.end() ? nullptr : (*oldest)->object;
}

void SpawnPool::Forget(Instance& instance) {
    SubPool& pool = *instance.pool;
    m_instances.erase(instance.id);
    std::erase(pool.idle, &instance);
    // Deletes the instance, so this comes last and the caller's reference is invalid afterwards.
    pool.instances.erase(std::ranges::find(pool.instances, &instance, &std::unique_ptr<Instance>::get));
}

void SpawnPool::ForgetGone(SubPool& pool) {
    // Runs backwards, because Forget erases the current element and moves the later ones down.
    for (std::size_t i = pool.instances.size(); i-- > 0;)
        if (!pool.instances[i]->object) Forget(*pool.instances[i]);
}

void SpawnPool::Tell(const Instance& instance, void (Pooled::*notice)()) {
    // Iterates over a copy, because a listener may cause the instance to be deleted. An exception
    // is logged and the remaining listeners are still told.
    for (const Ref<Pooled>& listener : auto(instance.listeners)) try {
            if (listener) (listener.Get()->*notice)();
        } catch (...) {
            LogCaught(ToText());
        }
}

}
