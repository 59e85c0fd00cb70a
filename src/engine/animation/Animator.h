#pragma once
#include "engine/animation/ClipMixer.h"

namespace engine {

// The hash of a trigger's name.
enum class TriggerId : std::uint32_t { None };
TriggerId TriggerNamed(std::string_view name);

// A state machine that plays one clip in each state. Code switches the state by setting triggers. Whenever the animator
// becomes active, it restarts in its first state. A clip that doesn't loop holds its last pose until the state changes.
class Animator : public ClipMixer, public KeyReader {
public:
    // The trigger stays set until a transition uses it. Unknown triggers are ignored, and so are all triggers before
    // the animator's first activation.
    void SetTrigger(std::string_view name) { SetTriggerId(TriggerNamed(name)); }
    void ResetTrigger(std::string_view name) { ResetTriggerId(TriggerNamed(name)); }
    void SetTriggerId(TriggerId trigger);
    void ResetTriggerId(TriggerId trigger) { std::erase(m_set, trigger); }
    std::span<const TriggerId> Triggers() const { return m_triggers; } // all triggers that the transitions use

    bool HasStates() const { return !m_machine.empty(); }
    bool Initialised() const { return m_current >= 0; } // true from the first activation on
    // During a blend, this is the new state.
    std::string_view StateName() const;
    // Progress of the current clip. 1 is the clip's end; the value keeps growing while the clip loops or holds its last
    // pose.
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
        TriggerId trigger = TriggerId::None; // None: the transition starts when the state's clip ends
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
    float m_blend = 0; // default blend time of transitions, in seconds
    float m_speed = 1;
    bool m_realTime = false;

    int m_current = -1;
    double m_progress = 0;
    PooledList<TriggerId> m_set;

    DESCRIBE(Animator, ClipMixer, m_machine, m_fromAny, m_triggers, m_blend, m_speed, m_realTime, SetTrigger,
             ResetTrigger)
};

}
