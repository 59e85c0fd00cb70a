#pragma once
#include "engine/animation/BusyList.h"
#include "engine/animation/ClipState.h"
#include "engine/animation/Pose.h"

namespace engine {

// Base class of ClipPlayer and Animator. Advances the clips, mixes their poses, moves the objects, and calls the clips'
// events. Costs nothing while no clip is enabled.
class ClipMixer : public Component {
public:
    // Moves the objects to the present pose of the enabled clips. Doesn't advance the clips and doesn't call events.
    void Sample();
    // Returns an error text for each mistake in the clips: a track whose object is missing, an event that no component
    // handles, or an event after the clip's end.
    std::vector<std::string> Misfits() const;

protected:
    void OnEnable() override;

    struct NamedClip {
        std::string_view name;
        Ref<Clip> clip;
    };
    // Returns the component's clips with their names. The mixer makes a ClipState for each, in this order.
    virtual PooledList<NamedClip> AuthoredClips() const = 0;
    virtual bool Work() = 0; // called once a frame to advance the clips; returns false when nothing is left to do

    const PooledList<std::unique_ptr<ClipState>>& States();
    ClipState& AddState(std::string name, Ref<Clip> clip);
    bool AdvanceClips(float seconds); // returns false if no clip is enabled afterwards
    // Fades the clip in, and the other clips of its layer out.
    void FadeOver(ClipState& state, float seconds);

private:
    friend class ClipState;
    using Busy = BusyList<ClipMixer, Stage::Animation>;
    friend Busy;

    void Wake(ClipState& state);
    void Bind(ClipState& state);
    bool HearsEvents() const;

    bool m_returnToRest = false; // if true, a property returns to its rest pose when no playing clip animates it

    PooledList<std::unique_ptr<ClipState>> m_states;
    Pose m_pose;
    bool m_statesMade = false, m_enlisted = false;

    DESCRIBE(ClipMixer, Component, m_returnToRest)
};

}
