#pragma once
#include "engine/base/Tracked.h"
#include <utility>

namespace engine {

template <class Signature> class Callback;

// Calls a member function of an object, or a free function. Does nothing if it is empty or the object was destroyed.
// Callbacks with the same object and function are equal.
template <class Answer, class... Arguments> class Callback<Answer(Arguments...)> {
public:
    using Function = Answer (*)(Arguments...);

    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class T>
    Callback(Ref<T> object, Answer (*call)(void* object, Arguments...))
        : m_object(const_cast<std::remove_const_t<T>*>(object.Get())), m_life(object.m_life), m_call(call) {}
    // Takes a free function, or a lambda that captures nothing.
    template <class Plain>
        requires std::is_convertible_v<Plain, Function>
    Callback(Plain function)
        : m_object(reinterpret_cast<void*>(Function(function))), m_life(m_object ? endlessLife : 0),
          m_call(&CallFunction) {}

    explicit operator bool() const { return Life::Lasts(m_life); }
    Answer operator()(Arguments... arguments) const {
        return *this ? m_call(m_object, std::forward<Arguments>(arguments)...) : Answer();
    }
    bool operator==(const Callback&) const = default;
    bool BelongsTo(const Tracked& object) const { return m_life == Ref(object).m_life; }
    // The addresses of the function and of the object, for messages to developers.
    const void* Method() const { return reinterpret_cast<const void*>(m_call); }
    const void* Target() const { return m_object; }

private:
    static constexpr std::uint32_t endlessLife = 1;
    static Answer CallFunction(void* function, Arguments... arguments) {
        return reinterpret_cast<Function>(function)(std::forward<Arguments>(arguments)...);
    }

    void* m_object = nullptr;
    std::uint32_t m_life = 0;
    Answer (*m_call)(void* object, Arguments...) = nullptr;
};

template <class> struct OperationType;
template <class T, class Answer, class... Arguments> struct OperationType<Answer (T::*)(Arguments...)> {
    using Owner = T;
    using Signature = Answer(Arguments...);
    template <auto Operation> static Answer Call(void* object, Arguments... arguments) {
        return (static_cast<T*>(object)->*Operation)(std::forward<Arguments>(arguments)...);
    }
};
template <class T, class Answer, class... Arguments>
struct OperationType<Answer (T::*)(Arguments...) const> : OperationType<Answer (T::*)(Arguments...)> {};

// Makes a Callback from a member function. Example: Bind<&ScoreTracker::OnKill>(this)
template <auto Operation, class Type = OperationType<decltype(Operation)>> auto Bind(typename Type::Owner* object) {
    return Callback<typename Type::Signature>(Ref(object), &Type::template Call<Operation>);
}

}
