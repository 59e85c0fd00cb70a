#pragma once
#include "engine/animation/ClipTrack.h"
#include "engine/scene/NamedMember.h"

namespace engine {

// All that the clips of one mixer move, and the values that they agree on in a frame. The mixer owns it.
class Pose {
public:
    static constexpr int noTarget = -1;

    // What a track means below `root`: the object, or for a field its component.
    static Ref<Tracked> FindOwner(Object& root, const ClipTrack& track);
    // The number of the track's target. The values that a new target has now are its rest pose.
    int Bind(Object& root, const ClipTrack& track);
    bool IsBound(int target) const { return target != noTarget && m_targets[target].owner; }

    // A frame: the tracks of each layer, from the lowest layer up, then the writing. Weight that the clips leave over
    // goes to the rest pose or else to the values as they are.
    void Add(int target, const ClipTrack& track, float time, float weight);
    void EndLayer(bool overRest);
    void Write();

private:
    struct Target {
        Object& GetObject() const { return static_cast<Object&>(*owner); } // unless it is a field
        const Shape& NumbersShape() const;
        Vector4 Read() const;
        Value ReadChoice() const;
        Quaternion RotationAt(const ClipTrack& track, float time) const;
        void MixLayer();
        bool Write(); // true if a field has changed
        Value FieldValue() const;

        Ref<Tracked> owner;
        ClipTrack::Property property;
        ClipTrack::Mixing mixing;
        bool moved = false;   // in this frame
        Vector4 sum, weights; // of the present layer
        Vector4 value, rest;  // rotations as quaternions
        Vector3 restDegrees;
        const Value* choice = nullptr;
        Value restChoice;
        std::string_view fieldName;
        NamedMember field;
    };

    PooledList<Target> m_targets;
};

}
