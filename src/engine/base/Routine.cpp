#include "engine/base/Routine.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include <ranges>

namespace engine {

// Continues the started routines when their waits are over, in the order in which they were started.
class Scheduler {
public:
    static Scheduler& Instance() {
        static Scheduler& scheduler = *new Scheduler; // never destroyed, because some routines outlive the World
        return scheduler;
    }

    Ref<Running> Start(const Tracked& host, RoutineCall& call) {
        auto& running = *new Running(host, call);
        running.m_slot = m_slots.size();
        m_slots.push_back({&running});
        const Ref<Running> handle = running;
        running.Step();
        return handle;
    }

    void Schedule(const Running& running, const Wait& wait) {
        // Allows for rounding errors: five frames of 0.02 s add up to slightly less than 0.1 s, but must be enough for
        // Seconds(0.1).
        constexpr double margin = 1e-6;
        m_slots[running.m_slot] = {m_slots[running.m_slot].running, Now(wait.real) + wait.seconds - margin,
                                   Count(wait.moment) + 1, wait.moment, wait.real};
    }

    void Remove(const Running& running) {
        m_slots[running.m_slot] = {};
        m_hasGaps = true;
    }

    void Reach(Moment moment) {
        ++m_reached[int(moment)];
        const int count = Count(moment);
        for (std::size_t i = 0, known = m_slots.size(); i < known; ++i) {
            const Slot& slot = m_slots[i];
            if (slot.moment == moment && slot.count <= count && !(slot.due > Now(slot.real))) slot.running->Step();
        }
        CloseGaps();
    }

    PooledList<Ref<Running>> WaitingFor(const Running& awaited) const {
        PooledList<Ref<Running>> waiting;
        for (const Slot& slot : m_slots)
            if (slot.running && slot.running->m_host.call->Innermost().other == &awaited)
                waiting.push_back(slot.running);
        return waiting;
    }

private:
    struct Slot {
        Running* running = nullptr; // null once the routine has ended
        double due = 0;             // the earliest time at which the routine continues
        int count = 0;              // the number of the earliest frame or fixed step in which the routine continues
        Moment moment = Moment::Never;
        bool real = false;
    };

    static double Now(bool real) { return real ? Clock::UnscaledTime() : Clock::Time(); }
    int Count(Moment moment) const { return moment == Moment::Frame ? Clock::Frame() : m_reached[int(moment)]; }

    void CloseGaps() {
        if (!std::exchange(m_hasGaps, false)) return;
        std::erase_if(m_slots, [](const Slot& slot) { return !slot.running; });
        for (std::size_t i = 0; i < m_slots.size(); ++i) m_slots[i].running->m_slot = i;
    }

    // What each routine waits for. Kept in one array, so that checking all routines in every frame is fast.
    std::vector<Slot> m_slots;
    int m_reached[int(Moment::Never) + 1]{};
    bool m_hasGaps = false;
};

void RoutineTie::Tie(const Tracked& to) {
    object = &to;
    next = std::exchange(to.m_routines, this);
    if (next) next->previous = this;
}

void RoutineTie::Untie() {
    if (!object) return;
    (previous ? previous->next : object->m_routines) = next;
    if (next) next->previous = previous;
    *this = {call};
}

Running::Running(const Tracked& host, RoutineCall& call) : m_host{&call} {
    m_host.Tie(host);
    call.running = this;
}

void Running::Step() {
    RoutineCall& outermost = *m_host.call;
    RoutineCall& call = outermost.Innermost();
    m_inStep = true;
    try {
        if (!call.failed && (!call.holds || call.holds(call.condition)) && !m_stopped) {
            call.holds = nullptr;
            call.other = nullptr;
            call.frame.resume();
        }
    } catch (...) { // the wait condition has thrown
        call.unhandled_exception();
    }
    m_inStep = false;

    const RoutineCall& waiting = outermost.Innermost();
    if (m_stopped || waiting.failed || outermost.frame.done()) End();
    else Scheduler::Instance().Schedule(*this, waiting.wait);
}

void Running::Stop() {
    m_stopped = true;
    EndLife();
    if (!m_inStep) End();
}

void Running::End() {
    RoutineCall& outermost = *m_host.call;
    const bool finished = !m_stopped && !outermost.Innermost().failed;
    EndLife();
    Scheduler::Instance().Remove(*this);
    m_host.Untie();
    outermost.running = nullptr;
    outermost.frame.destroy(); // also destroys the routines that it awaits, beginning with the innermost

    const auto waiting = m_isAwaited ? Scheduler::Instance().WaitingFor(*this) : PooledList<Ref<Running>>();
    for (const Ref<Running>& next : waiting)
        if (next) finished ? next->Step() : next->Stop();
    delete this;
}

RoutineCall::Go RoutineCall::final_suspend() noexcept {
    if (failed || !outer) return {std::noop_coroutine()};
    outer->inner = nullptr;
    return {outer->frame};
}

void RoutineCall::unhandled_exception() {
    failed = true;
    std::string names = name;
    for (const RoutineCall* call = outer; call; call = call->outer) names.append("\n").append(call->name);
    LogCaught(names);
}

RoutineCall::Go RoutineCall::await_transform(const Wait& given) {
    wait = given;
    return {std::noop_coroutine()};
}

RoutineCall::Go RoutineCall::await_transform(const Ref<Running>& started) {
    if (!started) return {};
    other = started.Get();
    started->m_isAwaited = true;
    return await_transform(Wait{Moment::Never});
}

RoutineCall::Go RoutineCall::WaitFor(const void* subject, bool (*test)(const void*)) {
    if (Outermost().running && test(subject)) return {};
    condition = subject;
    holds = test;
    return await_transform(NextFrame());
}

RoutineCall::Go RoutineCall::Enter(RoutineCall& routine) {
    inner = &routine;
    routine.outer = this;
    return {routine.failed ? std::noop_coroutine() : routine.frame};
}

bool RoutineCall::StepByHand() {
    const auto hasEnded = [this] {
        for (const RoutineCall* call = this; call; call = call->inner)
            if (call->failed) return true;
        return frame.done();
    };
    if (!hasEnded()) Innermost().frame.resume();
    return !hasEnded();
}

void RoutineCall::Orphan() {
    if (Running* started = Outermost().running) started->Stop();
    // This routine was not started with StartRoutine; mark it as failed, so that it can never continue.
    else failed = true;
}

Ref<Running> StartRoutine(const Tracked& host, Routine routine) {
    return Scheduler::Instance().Start(host, *routine.Release());
}

void StopRoutines(const Tracked& host) {
    // Make a list first: stopping a routine runs its Finally actions, which may start or stop other routines.
    PooledList<Ref<Running>> hosted;
    for (const RoutineTie* tie = RoutineTie::First(host); tie; tie = tie->next)
        if (tie != &tie->call->self) hosted.push_back(tie->call->running);
    // Stop the earliest routine first. It is the last one in the list.
    for (const Ref<Running>& running : std::views::reverse(hosted)) StopRoutine(running);
}

Routine CallAfter(Wait delay, std::function<void()> action) {
    co_await delay;
    action();
}

Routine CallRepeatedly(Wait delay, Wait interval, std::function<void()> action) {
    for (co_await delay;; co_await interval) action();
}

void ReachMoment(Moment moment) { Scheduler::Instance().Reach(moment); }

}
