#pragma once
#include "engine/scene/Object.h"
#include <unordered_map>

namespace engine {

// For components of pooled objects that want to hear of their hand-outs.
class Pooled {
public:
    virtual void OnSpawned() {}   // placed and active
    virtual void OnDespawned() {} // still active

protected:
    ~Pooled() = default;
};

// Hands out copies of templates and takes them back, with one sub-pool for each template. Idle instances wait below the
// pool's object. Instances may be re-parented anywhere and destroyed by others; the pool then forgets them.
class SpawnPool : public Component {
public:
    // How the instances of one template are kept.
    struct Rules {
        Ref<Object> source; // the template
        int preload = 1;
        bool limited = false;
        int limit = 100;
        bool reuseOldest = false; // at the limit
        bool cullIdle = false;    // destroys idle instances above the preload amount, a few at a time
        bool log = false;
        DESCRIBE(Rules, void, source, preload, limited, limit, reuseOldest, cullIdle, log)
    };

    static Ref<SpawnPool> Named(std::string_view name);
    // The pool of this name, made on a new object if there is none.
    static SpawnPool& FindOrMake(std::string_view name);
    const std::string& PoolName() const { return m_poolName.empty() ? Name() : m_poolName; }
    void SetPoolName(std::string name) { m_poolName = std::move(name); }
    void SetDestroyReturned(bool destroy) { m_destroyReturned = destroy; }

    // Makes the preload amount at once. For a template that it has already, the rules change.
    void AddSubPool(const Rules& rules);
    // One more idle instance, for whoever fills a pool over frames.
    void Preload(Object& source);
    void RemoveSubPool(std::string_view templateName); // destroys its instances, handed-out ones too
    void Clear();
    void DestroyIdle();

    // None at the limit, or for an unknown name. A template that is new to the pool gets a sub-pool without a limit.
    Ref<Object> Spawn(Ref<Object> source, const Vector3& position, const Quaternion& rotation);
    Ref<Object> Spawn(Ref<Object> source); // as the template stands
    Ref<Object> Spawn(std::string_view templateName, const Vector3& position, const Quaternion& rotation) {
        return Spawn(FindTemplate(templateName), position, rotation);
    }
    Ref<Object> Spawn(std::string_view templateName) { return Spawn(FindTemplate(templateName)); }
    // An idle instance, a stranger or none is left alone.
    void Return(Ref<Object> instance);
    // Counts for this hand-out only.
    void Return(Ref<Object> instance, float afterSeconds);
    void ReturnAll();

    PooledList<Ref<Object>> Templates() const; // in the order of adding
    Ref<Object> FindTemplate(std::string_view name) const;
    PooledList<Ref<Object>> HandedOut() const; // as they are now, oldest first
    PooledList<Ref<Object>> Instances() const; // idle ones too
    int InstanceCount(const Object& source) const;
    bool Owns(Ref<Object> instance) const;
    bool IsHandedOut(Ref<Object> instance) const;

protected:
    void OnCreate() override; // adds the authored sub-pools
    void OnDestroy() override;

    std::string m_poolName; // the object's name, if empty
    std::vector<Rules> m_subPools;
    bool m_destroyReturned = false;

private:
    struct SubPool;
    struct Instance {
        Ref<Object> object;
        std::uint32_t id = 0;
        SubPool* pool = nullptr;
        PooledList<Ref<Pooled>> listeners;
        std::uint64_t handOut = 0; // counts up over the whole pool; 0 while idle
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
    std::unordered_map<std::uint32_t, Instance*> m_instances; // by instance id
    std::uint64_t m_handOuts = 0;
    Ref<Running> m_culling;

    DESCRIBE(SpawnPool, Component, m_poolName, m_subPools, m_destroyReturned)
};

}
