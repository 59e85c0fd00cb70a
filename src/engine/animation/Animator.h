#pragma once
#include "engine/animation/ClipMixer.h"

namespace engine {

// A trigger's name as a number, made once.
enum class TriggerId : std::uint32_t { None };
TriggerId TriggerNamed(std::string_view name);

// Plays clips by a machine of states, which code steers with triggers. Whenever it becomes active it starts anew in its
// first state. A state whose clip does not loop holds the last pose.
class Animator : public ClipMixer, public KeyReader {
public:
    // A set trigger is kept until a transition uses it. Unknown ones do nothing, nor do any before it is initialised.
    void SetTrigger(std::string_view name) { SetTriggerId(TriggerNamed(name)); }
    void ResetTrigger(std::string_view name) { ResetTriggerId(TriggerNamed(name)); }
    void SetTriggerId(TriggerId trigger);
    void ResetTriggerId(TriggerId trigger) { std::erase(m_set, trigger); }
    std::span<const TriggerId> Triggers() const { return m_triggers; } // all that its transitions name

    bool HasStates() const { return !m_machine.empty(); }
    bool Initialised() const { return m_current >= 0; } // not before its first activation
    // Of the current state, which during a blend is the new one. The time counts on past 1.
    std::string_view StateName() const;
    float NormalisedTime() const { return float(m_progress); }

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    bool LoadKey(const Authored& item, Loader& loader) override;

protected:
    void OnEnable() override;
    PooledList<NamedClip> AuthoredClips() const override;
    bool Work() override;

private:
    struct Transition {
        TriggerId trigger = TriggerId::None; // none: at the clip's end
        int to = 0;
        std::optional<float> blend;
    };
    struct State {
        std::string name;
        ClipSource clip;
        float speed = 1;
        std::vector<Transition> transitions;
        DESCRIBE(State, void, name, clip, speed)
    };

    void LoadStates(const Authored& data, Loader& loader);
    void LoadState(State& state, const Authored& data, Loader& loader);
    void LoadTriggered(std::vector<Transition>& transitions, const Authored& data, Loader& loader) const;
    Transition LoadTransition(const Authored& data, Loader& loader) const;
    void ListTriggers();
    bool IsSet(TriggerId trigger) const;
    const Transition* DueTransition() const;
    void Enter(int state, float blend);

    std::vector<State> m_machine;
    std::vector<Transition> m_fromAny;
    std::vector<TriggerId> m_triggers;
    float m_blend = 0; // of the transitions that name none
    float m_speed = 1;
    bool m_realTime = false;

    int m_current = -1;
    double m_progress = 0;
    PooledList<TriggerId> m_set;

    DESCRIBE(Animator, ClipMixer, m_machine, m_fromAny, m_triggers, m_blend, m_speed, m_realTime, SetTrigger,
             ResetTrigger)
};

}
