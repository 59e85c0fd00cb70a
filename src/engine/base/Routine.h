#pragma once
#include "engine/base/Tracked.h"
#include <coroutine>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <span>
#include <string_view>
#include <utility>

// A routine is a coroutine that runs over several frames. It can `co_await`:
//   NextFrame(), Seconds(n), RealSeconds(n), FixedStep(), EndOfFrame()
//   Until([this] { return m_landed; })     a condition, checked at once and then in every frame
//   request                                anything with Done(): a scene load, a bundle, an HTTP request
//   Walk(2)                                another routine, which runs inside this one and returns its result
//   m_running                              a routine started elsewhere; if that is stopped, this one is stopped too
// When a routine is stopped, the code after its wait never runs, but its local variables are destroyed: see Finally.
namespace engine {

// The points of a frame at which waiting routines continue.
enum class Moment : std::uint8_t { Frame, FixedStep, EndOfFrame, Never };

// What a routine waits for. A Wait has no state, so several routines can use the same one.
struct [[nodiscard]] Wait {
    Moment moment;
    double seconds = 0;
    bool real = false;
};
inline Wait NextFrame() { return {Moment::Frame}; }
inline Wait FixedStep() { return {Moment::FixedStep}; }
inline Wait EndOfFrame() { return {Moment::EndOfFrame}; }
inline Wait Seconds(double scaled) { return {Moment::Frame, scaled}; }
inline Wait RealSeconds(double real) { return {Moment::Frame, real, true}; }

template <class Condition> struct [[nodiscard]] Until {
    Condition holds;
};

// Calls a function when the scope ends, even if a routine is stopped there or an exception leaves the scope.
// Example: const Finally unblock([this] { m_blocked = false; });
template <class Action> class [[nodiscard]] Finally {
public:
    explicit Finally(Action action) : m_action(std::move(action)) {}
    Finally(const Finally&) = delete;
    ~Finally();

private:
    Action m_action;
};
void LogCaught(std::string_view where);
template <class Action> Finally<Action>::~Finally() {
    try {
        m_action();
    } catch (...) {
        LogCaught("Finally");
    }
}

template <class T> class RoutineOf;
using Routine = RoutineOf<void>;
struct RoutineCall;

// Links a routine to an object that it needs: its host or, for a member function, the `this` object. When the object is
// destroyed, the routine is stopped.
struct RoutineTie {
    void Tie(const Tracked& to);
    void Untie();
    static RoutineTie* First(const Tracked& object) { return object.m_routines; }

    RoutineCall* call = nullptr;
    const Tracked* object = nullptr;
    RoutineTie *previous = nullptr, *next = nullptr;
};

// A started routine. A Ref to it becomes null when the routine has ended, failed or been stopped.
class Running final : public Tracked {
public:
    // If the routine itself calls this, it still runs up to its next wait.
    void Stop();

private:
    friend struct RoutineCall;
    friend class Scheduler;
    Running(const Tracked& host, RoutineCall& call);
    void Step();
    void End();

    RoutineTie m_host;
    std::size_t m_slot = 0;
    bool m_inStep = false, m_stopped = false, m_isAwaited = false;
};

// A started routine that returns a value. `co_await` gives that value.
template <class T> struct RunningFor {
    // Empty while the routine runs, and if it was stopped or failed.
    const std::optional<T>& Result() const { return *result; }

    Ref<Running> running;
    std::shared_ptr<std::optional<T>> result = std::make_shared<std::optional<T>>();
};

// One call of a routine. This is the promise type of the coroutine, and defines what `co_await` does in a routine.
struct RoutineCall {
    // An awaiter that suspends the calling routine and resumes the coroutine `to`. If `to` is null, the calling routine
    // continues at once.
    struct Go {
        bool await_ready() const noexcept { return !to; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<>) const noexcept { return to; }
        void await_resume() const noexcept {}
        std::coroutine_handle<> to;
    };
    template <class T> struct GoInto : Go {
        T await_resume() const { return call.TakeResult(); }
        typename RoutineOf<T>::Call& call;
    };
    template <class T> struct GoAfter : Go {
        std::optional<T> await_resume() const { return *result; }
        std::shared_ptr<std::optional<T>> result;
    };

    RoutineCall(const auto&...) {}
    RoutineCall(const std::derived_from<Tracked> auto& object, const auto&...) { self.Tie(object); }
    ~RoutineCall() { self.Untie(); }
    static void* operator new(std::size_t size) { return Memory::Take(size); }
    static void operator delete(void* memory, std::size_t size) { Memory::GiveBack(memory, size); }

    std::suspend_always initial_suspend() const { return {}; }
    Go final_suspend() noexcept;
    void unhandled_exception();

    Go await_transform(const Wait& given);
    Go await_transform(const Ref<Running>& started);
    template <class Condition> Go await_transform(const Until<Condition>& until) {
        return WaitFor(&until.holds,
                       [](const void* it) -> bool { return bool((*static_cast<const Condition*>(it))()); });
    }
    template <class Work>
        requires requires(const Work& work) { work.Done(); }
    Go await_transform(const Work& work) {
        return WaitFor(&work, [](const void* it) -> bool { return static_cast<const Work*>(it)->Done(); });
    }
    template <class T> GoInto<T> await_transform(RoutineOf<T>&& routine) {
        return {Enter(*routine.m_call), *routine.m_call};
    }
    template <class T> GoAfter<T> await_transform(const RunningFor<T>& started) {
        return {await_transform(started.running), started.result};
    }

    Go WaitFor(const void* subject, bool (*test)(const void*));
    Go Enter(RoutineCall& routine);
    bool StepByHand();
    void Orphan(); // stops the routine, because an object that it needs is being destroyed
    RoutineCall& Innermost() { return inner ? inner->Innermost() : *this; }
    RoutineCall& Outermost() { return outer ? outer->Outermost() : *this; }

    std::coroutine_handle<> frame;
    const char* name = nullptr;
    RoutineTie self{this};
    RoutineCall *outer = nullptr, *inner = nullptr; // `outer` awaits this call; this call awaits `inner`
    Running* running = nullptr; // the handle that can stop this routine; null unless StartRoutine has started it
    bool failed = false;

    Wait wait{Moment::Never};
    bool (*holds)(const void* condition) = nullptr;
    const void* condition = nullptr;
    const Running* other = nullptr;
};

template <class T> struct RoutineResult {
    void return_value(T result) { value = std::move(result); }
    T TakeResult() { return std::move(*value); }
    std::optional<T> value;
};
template <> struct RoutineResult<void> {
    void return_void() {}
    void TakeResult() {}
};

// A routine that has been called but not started. It runs when a host starts it or another routine awaits it.
template <class T> class [[nodiscard]] RoutineOf {
public:
    struct Call : RoutineCall, RoutineResult<T> {
        using RoutineCall::RoutineCall;
        RoutineOf get_return_object(std::source_location where = std::source_location::current()) {
            this->frame = std::coroutine_handle<Call>::from_promise(*this);
            this->name = where.function_name();
            return RoutineOf(this);
        }
    };
    RoutineOf(RoutineOf&& other) noexcept : m_call(other.Release()) {}
    RoutineOf& operator=(RoutineOf other) noexcept {
        std::swap(m_call, other.m_call);
        return *this;
    }
    ~RoutineOf() {
        if (m_call) m_call->frame.destroy();
    }

    // Cuts the present wait short and runs the routine up to its next wait. Returns false once the routine has ended.
    bool Step() { return m_call->StepByHand(); }
    Wait Waiting() const { return m_call->Innermost().wait; }
    // Runs the whole routine at once. Skips all waits, also those of routines that it awaits.
    void RunToEnd() {
        while (Step()) {
        }
    }

    Call* Release() { return std::exchange(m_call, nullptr); }

private:
    friend struct RoutineCall;
    explicit RoutineOf(Call* call) : m_call(call) {}
    Call* m_call;
};

// Runs the routine up to its first wait. The routine is stopped when its host is destroyed. Components should call
// Component::StartRoutine instead.
Ref<Running> StartRoutine(const Tracked& host, Routine routine);
inline void StopRoutine(Ref<Running> running) {
    if (running) running->Stop();
}
void StopRoutines(const Tracked& host);

template <class T> Routine KeepResult(RoutineOf<T> routine, std::shared_ptr<std::optional<T>> result) {
    *result = co_await std::move(routine);
}
template <class Host, class T> RunningFor<T> StartForResult(Host& host, RoutineOf<T> routine) {
    RunningFor<T> started;
    Routine keeping = KeepResult(std::move(routine), started.result);
    if constexpr (requires { host.StartRoutine(std::move(keeping)); })
        started.running = host.StartRoutine(std::move(keeping));
    else started.running = StartRoutine(host, std::move(keeping));
    return started;
}

// Example: m_closing = StartRoutine(CallAfter(Seconds(2), [this] { Close(); }));
Routine CallAfter(Wait delay, std::function<void()> action);
Routine CallRepeatedly(Wait delay, Wait interval, std::function<void()> action);

// Continues the routines that wait for this moment, in the order in which they were started. Called by the World.
void ReachMoment(Moment moment);

// True for types that a routine may take as a parameter. References, pointers and views are not allowed, because the
// routine still runs when the caller's variables are gone.
template <class T>
constexpr bool isValue = !std::is_reference_v<T> && !std::is_pointer_v<T> && !std::is_same_v<T, std::string_view>;
template <class T> constexpr bool isValue<std::span<T>> = false;
// True if a routine may have these parameters. Only the first may be a reference, and only to a Tracked object: its
// destruction stops the routine, so the reference can't dangle.
template <class Self = int, class... Rest>
constexpr bool mayWait = (isValue<Self> || (std::is_lvalue_reference_v<Self> &&
                                            std::is_convertible_v<std::remove_reference_t<Self>*, const Tracked*>)) &&
                         (isValue<Rest> && ...);

}

template <class T, class... Parameters> struct std::coroutine_traits<engine::RoutineOf<T>, Parameters...> {
    static_assert(engine::mayWait<Parameters...>,
                  "a routine takes values, and is no lambda but a free function or an operation of a Tracked object");
    using promise_type = typename engine::RoutineOf<T>::Call;
};
