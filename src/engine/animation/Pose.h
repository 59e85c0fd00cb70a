#pragma once
#include "engine/animation/ClipTrack.h"
#include "engine/scene/NamedMember.h"

namespace engine {

// The properties that the clips of one ClipMixer animate, and the values that the clips give them in a frame. Owned by
// the mixer.
class Pose {
public:
    static constexpr int noTarget = -1;

    // Returns the object or component that the track animates, or null if it doesn't exist.
    static Ref<Tracked> FindOwner(Object& root, const ClipTrack& track);
    // Returns the index of the property that the track changes. At the first call for a property, stores its present
    // value as its rest pose.
    int Bind(Object& root, const ClipTrack& track);
    bool IsBound(int target) const { return target != noTarget && m_targets[target].owner; }

    // Adds a track's value at `time` to the current layer. Call this for all tracks of a layer, then call EndLayer.
    // Begin with the lowest layer, and call Write after the highest layer.
    void Add(int target, const ClipTrack& track, float time, float weight);
    // Mixes the current layer with the layers below it. The lowest layer is mixed with the rest pose if `overRest` is
    // true, or else with the objects' present values.
    void EndLayer(bool overRest);
    void Write();

private:
    struct Target {
        // Only valid if the owner is an object, not a component.
        Object& GetObject() const { return static_cast<Object&>(*owner); }
        const Shape& NumbersShape() const;
        Vector4 Read() const;
        Value ReadChoice() const;
        Quaternion RotationAt(const ClipTrack& track, float time) const;
        void MixLayer();
        // Sets the animated property to the value mixed from all clips. Returns true if the caller must call
        // NoteValuesWritten() on the component that has the property.
        bool Write();
        Value FieldValue() const;

        Ref<Tracked> owner;
        ClipTrack::Property property;
        ClipTrack::Mixing mixing;
        bool moved = false;   // true if a clip animates this property in the present frame
        Vector4 sum, weights; // for the current layer: the sum of value * weight, and the sum of the weights
        // `value` is mixed from all clips, `rest` is the value before any clip has played; rotations are quaternions
        Vector4 value, rest;
        Vector3 restDegrees;
        const Value* choice = nullptr;
        Value restChoice;
        std::string_view fieldName;
        NamedMember field;
    };

    PooledList<Target> m_targets;
};

}
