#pragma once
#include "engine/scene/Object.h"
#include <unordered_map>

namespace engine {

// Base class for components of pooled objects. They are notified when their object leaves the pool and when it returns.
class Pooled {
public:
    virtual void OnSpawned() {}   // the object is placed and active
    virtual void OnDespawned() {} // the object is still active

protected:
    ~Pooled() = default;
};

// Keeps copies of templates for reuse. The copies of one template are the instances of a sub-pool. Unused instances are
// inactive children of the pool's object. Other code may move or destroy instances.
class SpawnPool : public Component {
public:
    // The settings of one sub-pool.
    struct Rules {
        Ref<Object> source; // the template from which the pool's instances are copied
        int preload = 1;
        bool limited = false;
        int limit = 100;
        bool reuseOldest = false; // at the limit, Spawn takes the oldest instance back and reuses it
        bool cullIdle = false;    // destroys idle instances, a few at a time, until `preload` are left
        bool log = false;
        DESCRIBE(Rules, void, source, preload, limited, limit, reuseOldest, cullIdle, log)
    };

    static Ref<SpawnPool> Named(std::string_view name);
    // The pool of this name, made on a new object if there is none.
    static SpawnPool& FindOrMake(std::string_view name);
    const std::string& PoolName() const { return m_poolName.empty() ? Name() : m_poolName; }
    void SetPoolName(std::string name) { m_poolName = std::move(name); }
    void SetDestroyReturned(bool destroy) { m_destroyReturned = destroy; }

    // Adds a template, or changes its rules if the pool has it already. Then makes new instances until there are as
    // many as `rules.preload`.
    void AddSubPool(const Rules& rules);
    // Adds one idle instance. Use this to fill a pool over several frames.
    void Preload(Object& source);
    void RemoveSubPool(std::string_view templateName); // also destroys the template's instances, even those in use
    void Clear();
    void DestroyIdle();

    // Hands out an instance of the template, or returns null if the template's limit is reached. A template that is new
    // to the pool gets a sub-pool without a limit.
    Ref<Object> Spawn(Ref<Object> source, const Vector3& position, const Quaternion& rotation);
    Ref<Object> Spawn(Ref<Object> source); // the copy gets the position and rotation of `source`
    Ref<Object> Spawn(std::string_view templateName, const Vector3& position, const Quaternion& rotation) {
        return Spawn(FindTemplate(templateName), position, rotation);
    }
    Ref<Object> Spawn(std::string_view templateName) { return Spawn(FindTemplate(templateName)); }
    // Ignores idle instances and objects that are not from this pool.
    void Return(Ref<Object> instance);
    // Takes the instance back later, unless it was returned in the meantime.
    void Return(Ref<Object> instance, float afterSeconds);
    void ReturnAll();

    PooledList<Ref<Object>> Templates() const; // in the order in which they were added
    Ref<Object> FindTemplate(std::string_view name) const;
    PooledList<Ref<Object>> HandedOut() const; // instances in use, the earliest spawned first
    PooledList<Ref<Object>> Instances() const; // instances in use and idle ones
    int InstanceCount(const Object& source) const;
    bool Owns(Ref<Object> instance) const;
    bool IsHandedOut(Ref<Object> instance) const;

protected:
    void OnCreate() override; // adds the sub-pools that are listed in the content files
    void OnDestroy() override;

    std::string m_poolName; // if empty, the object's name is used
    std::vector<Rules> m_subPools;
    bool m_destroyReturned = false;

private:
    struct SubPool;
    struct Instance {
        Ref<Object> object;
        std::uint32_t id = 0;
        SubPool* pool = nullptr;
        PooledList<Ref<Pooled>> listeners;
        std::uint64_t handOut = 0; // number of the Spawn call that has handed out this instance; 0 while it is idle
        bool returning = false;
    };
    struct SubPool {
        Rules rules;
        std::string name;
        std::vector<std::unique_ptr<Instance>> instances;
        std::vector<Instance*> idle;
    };

    SubPool* FindSubPool(const Object& source) const;
    void Dissolve(SubPool& pool);
    SubPool& SubPoolFor(Object& source);
    Instance* FindInstance(Ref<Object> object) const;
    Ref<Object> MakeInstance(Object& source, const Vector3& position, const Quaternion& rotation);
    Ref<Object> TakeIdle(SubPool& pool);
    bool IsFull(SubPool& pool);
    Ref<Object> Oldest(const SubPool& pool) const;
    void Forget(Instance& instance);
    void ForgetGone(SubPool& pool);
    void DestroyIdle(SubPool& pool, std::size_t keep);
    void Tell(const Instance& instance, void (Pooled::*notice)());
    Routine ReturnLater(Ref<Object> instance, std::uint64_t handOut, float seconds);
    Routine Cull();

    std::vector<std::unique_ptr<SubPool>> m_pools;
    std::unordered_map<std::uint32_t, Instance*> m_instances; // by the InstanceId() of their objects
    std::uint64_t m_handOuts = 0;
    Ref<Running> m_culling;

    DESCRIBE(SpawnPool, Component, m_poolName, m_subPools, m_destroyReturned)
};

}
