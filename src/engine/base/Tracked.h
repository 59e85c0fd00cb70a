#pragma once
#include "engine/base/Memory.h"
#include <cstdint>
#include <new>
#include <type_traits>

namespace engine {

struct RoutineTie;
struct Type;

// Tells whether an object still exists. Each object has a number that is never used again, and a bit that is set while
// the object exists.
class Life {
public:
    static std::uint32_t Begin();
    static void End(std::uint32_t life) { s_bits[life / 64] &= ~(std::uint64_t(1) << life % 64); }
    static bool Lasts(std::uint32_t life) { return s_bits[life / 64] >> life % 64 & 1; }

private:
    static std::uint64_t* s_bits;
};

// Base class of everything that a Ref can refer to or that can run routines: scene objects, components, assets,
// systems. Main thread only.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { End(); }
    static void* operator new(std::size_t size) { return Memory::Take(size); }
    // Called by `delete`. Makes all Refs to the object null before any destructor runs, so that no code uses a half
    // destroyed object.
    static void operator delete(Tracked* object, std::destroying_delete_t, std::size_t size);
    static void operator delete(void* memory, std::size_t size) { Memory::GiveBack(memory, size); }

    // Objects that are created later have higher numbers.
    std::uint32_t InstanceId() const { return m_life - s_firstLife; }
    // Returns the description of the object's actual class, or null if the class has none.
    virtual const Type* DescribedType() const { return nullptr; }
    bool HasRoutines() const { return m_routines; }

protected:
    // Makes all Refs to this object null. Doesn't free its memory.
    void EndLife() { Life::End(m_life); }

private:
    template <class> friend class Ref;
    friend struct RoutineTie;
    friend class World;
    // Makes all Refs to this object null. Stops the routines that were started with this object as their host, and
    // those that are member functions of this object.
    void End();

    mutable RoutineTie* m_routines = nullptr;
    const std::uint32_t m_life = Life::Begin();
    static inline std::uint32_t s_firstLife = 0;
};

[[noreturn]] void ThrowMissing();

// Refers to an object that is owned elsewhere. T is its class, a base class or an interface. A Ref becomes null when
// the object is destroyed. Dereferencing a null Ref throws.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : m_object(&object), m_life(LifeOf(object)) {}
    Ref(T* object) : m_object(object), m_life(object ? LifeOf(*object) : 0) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : m_object(other.Get()), m_life(other.m_life) {}

    T* Get() const { return Life::Lasts(m_life) ? m_object : nullptr; }
    T* operator->() const {
        if (!Life::Lasts(m_life)) ThrowMissing();
        return m_object;
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return Life::Lasts(m_life); }
    template <class U> Ref<U> As() const { return dynamic_cast<U*>(Get()); }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T& b) { return a.Get() == &b; }

private:
    template <class> friend class Ref;
    template <class> friend class Callback;
    static std::uint32_t LifeOf(const T& object) {
        if constexpr (std::is_base_of_v<Tracked, T>) return static_cast<const Tracked&>(object).m_life;
        // T is an interface, which has no m_life, so cast the object to Tracked
        else return dynamic_cast<const Tracked&>(object).m_life;
    }

    T* m_object = nullptr;
    std::uint32_t m_life = 0;
};

}
