#pragma once
#include "common/events/EventArgument.h"

// A listener and its member function that handles an event. The function may have any parameters.
class EventHandler {
public:
    template <class Listener, class Class, class Operation>
        requires std::is_function_v<Operation>
    EventHandler(Listener* listener, Operation Class::* operation)
        : EventHandler(listener, static_cast<Class*>(listener), reinterpret_cast<AnyOperation>(operation),
                       CallerOf<Operation Class::*>(operation)) {
        static_assert(std::is_base_of_v<Tracked, Listener>, "a listener is a component, a PlainSystem or else Tracked");
    }

    static std::uint32_t IdOf(const Tracked* listener); // throws for null
    bool ListenerLives() const { return bool(m_listener); }
    std::uint32_t ListenerId() const { return m_listenerId; }
    std::string ListenerClass() const; // name of the listener's class without namespaces

    // Does nothing if the listener has been destroyed, or if its function does not have one parameter for each
    // argument.
    void Call(EventArguments arguments) const {
        if (m_listener) m_call(m_object, m_operation, arguments);
    }
    // Like Call, but logs exceptions, so that the remaining listeners can still be called.
    void CallGuarded(std::string_view event, EventArguments arguments) const;

private:
    using AnyOperation = void (Tracked::*)();
    using Caller = void (*)(void* object, AnyOperation operation, EventArguments arguments);

    EventHandler(const Tracked* listener, void* object, AnyOperation operation, Caller call);

    template <class Pointer, class Class, class Answer, class... Parameters>
    static Caller CallerOf(Answer (Class::*)(Parameters...)) {
        return &CallAs<Pointer, Class, Answer, Parameters...>;
    }
    template <class Pointer, class Class, class Answer, class... Parameters>
    static Caller CallerOf(Answer (Class::*)(Parameters...) const) {
        return &CallAs<Pointer, Class, Answer, Parameters...>;
    }
    template <class Pointer, class Class, class Answer, class... Parameters>
    static void CallAs(void* object, AnyOperation operation, EventArguments arguments) {
        static_assert(!std::is_same_v<Answer, Routine>, "nobody would start it: let the handler start the routine");
        if (arguments.size() != sizeof...(Parameters)) return;
        [&]<std::size_t... index>(std::index_sequence<index...>) {
            (static_cast<Class*>(object)->*reinterpret_cast<Pointer>(operation))(arguments[index].As<Parameters>()...);
        }(std::index_sequence_for<Parameters...>());
    }

    Ref<const Tracked> m_listener;
    std::uint32_t m_listenerId;
    void* m_object;
    AnyOperation m_operation;
    Caller m_call;
};
