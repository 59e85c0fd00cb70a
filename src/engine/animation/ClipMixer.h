#pragma once
#include "engine/animation/BusyList.h"
#include "engine/animation/ClipState.h"
#include "engine/animation/Pose.h"

namespace engine {

// What clip players and animators share: it moves clips on, mixes their poses onto the objects below and fires their
// events. Without an enabled clip it costs nothing.
class ClipMixer : public Component {
public:
    // Applies the pose of the enabled clips at once. Time stays, and no event fires.
    void Sample();
    // A line for each track and event of its clips that fits nothing here: for the content builder.
    std::vector<std::string> Misfits() const;

protected:
    void OnEnable() override;

    struct NamedClip {
        std::string_view name;
        Ref<Clip> clip;
    };
    virtual PooledList<NamedClip> AuthoredClips() const = 0; // each gets a state, in this order
    virtual bool Work() = 0;                                 // of one frame; false when nothing is left to do

    const PooledList<std::unique_ptr<ClipState>>& States();
    ClipState& AddState(std::string name, Ref<Clip> clip);
    bool AdvanceClips(float seconds); // false if none is enabled afterwards
    // Starts the clip and ends the others of its layer.
    void FadeOver(ClipState& state, float seconds);

private:
    friend class ClipState;
    using Busy = BusyList<ClipMixer, Stage::Animation>;
    friend Busy;

    void Wake(ClipState& state);
    void Bind(ClipState& state);
    bool HearsEvents() const;

    bool m_returnToRest = false; // what the playing clips leave alone goes back to its rest pose

    PooledList<std::unique_ptr<ClipState>> m_states;
    Pose m_pose;
    bool m_statesMade = false, m_enlisted = false;

    DESCRIBE(ClipMixer, Component, m_returnToRest)
};

}
