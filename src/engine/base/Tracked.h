#pragma once
#include "engine/base/Memory.h"
#include <cstdint>
#include <new>
#include <type_traits>

namespace engine {

struct RoutineTie;
struct Type;

// Every life has a number, never given twice, and a bit that tells whether it lasts. Life 0 never does.
class Life {
public:
    static std::uint32_t Begin();
    static void End(std::uint32_t life) { s_bits[life / 64] &= ~(std::uint64_t(1) << life % 64); }
    static bool Lasts(std::uint32_t life) { return s_bits[life / 64] >> life % 64 & 1; }

private:
    static std::uint64_t* s_bits;
};

// Whatever others refer to across frames, or has routines: scene objects, components, assets, systems.
// For the main thread only.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { End(); }
    static void* operator new(std::size_t size) { return Memory::Take(size); }
    // `delete` comes here before any destructor runs, so that nobody meets the object half destroyed.
    static void operator delete(Tracked* object, std::destroying_delete_t, std::size_t size);
    static void operator delete(void* memory, std::size_t size) { Memory::GiveBack(memory, size); }

    // Counts up from the start of the world, in the order of creation.
    std::uint32_t InstanceId() const { return m_life - s_firstLife; }
    // The description of its actual class; none for a class without one.
    virtual const Type* DescribedType() const { return nullptr; }
    bool HasRoutines() const { return m_routines; }

protected:
    // References read none from here on, although the memory stays.
    void EndLife() { Life::End(m_life); }

private:
    template <class> friend class Ref;
    friend struct RoutineTie;
    friend class World;
    void End(); // of the life, and of the routines that need the memory

    mutable RoutineTie* m_routines = nullptr;
    const std::uint32_t m_life = Life::Begin();
    static inline std::uint32_t s_firstLife = 0;
};

[[noreturn]] void ThrowMissing();

// Refers to something that others own, by its class, a base or an interface. It reads as none once that has gone, and
// using a none throws.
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
    // The same object as another class or interface; none if it is no such.
    template <class U> Ref<U> As() const { return dynamic_cast<U*>(Get()); }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T& b) { return a.Get() == &b; }

private:
    template <class> friend class Ref;
    template <class> friend class Callback;
    static std::uint32_t LifeOf(const T& object) {
        if constexpr (std::is_base_of_v<Tracked, T>) return static_cast<const Tracked&>(object).m_life;
        else return dynamic_cast<const Tracked&>(object).m_life; // an interface of something tracked
    }

    T* m_object = nullptr;
    std::uint32_t m_life = 0;
};

}
