/*
 * Mixes values sampled from clips into properties of objects and components, with one target per
 * animated property. Bind finds or creates the target and stores its rest value. For each layer,
 * Add collects weighted samples in `sum` and `weights`, then EndLayer blends them into `value` and
 * clears them for the next layer. Write finally applies the targets that moved. Numeric values
 * travel as a Vector4 whatever the property is, while choices skip the arithmetic and are kept as
 * a pointer.
 */
#include "engine/animation/Pose.h"
#include "engine/maths/Maths.h"
#include <algorithm>

namespace engine {
namespace {

using Property = ClipTrack::Property;
using Mixing = ClipTrack::Mixing;

Vector4 AsNumbers(Quaternion rotation) { return {rotation.x, rotation.y, rotation.z, rotation.w}; }
Quaternion AsRotation(Vector4 numbers) { return {numbers.w, numbers.x, numbers.y, numbers.z}; }

// The path may begin at any depth below the root, so a bone's name alone is enough.
Ref<Object> FindObject(Object& root, std::string_view path) {
    Ref<Object> found;
    // The callback returns false once a path matches. The walk has to end there, because another
    // call would overwrite `found`.
    root.Walk(Include::Inactive, [&](Object& start) { return !(found = start.FindChild(path)); });
    return found;
}

}

Ref<Tracked> Pose::FindOwner(Object& root, const ClipTrack& track) {
    const Ref<Object> object = FindObject(root, track.path);
    if (!object || !track.component) return object;
    for (Component* component : object->Components())
        if (component->GetType().IsA(*track.component)) return component;
    return {};
}

// Tracks of different clips that animate the same property get the same index, so their values are
// mixed instead of overwriting each other.
int Pose::Bind(Object& root, const ClipTrack& track) {
    const Ref<Tracked> owner = FindOwner(root, track);
    if (!owner) return noTarget;
    for (int i = 0; i < int(m_targets.size()); ++i) {
        const Target& known = m_targets[i];
        if (known.owner == owner && known.property == track.property && known.fieldName == track.field) return i;
    }

    Target& target = m_targets.emplace_back(Target{owner, track.property, track.mixing});
    // This only views the track's text, which must therefore outlive the target: later calls
    // compare it with other tracks.
    target.fieldName = track.field;
    // Must come before the rest value is read, because ReadChoice and Read go through `field`.
    if (track.component) target.field = NamedMember(*owner, track.field);
    if (track.mixing == Mixing::Choices) target.restChoice = target.ReadChoice();
    else target.rest = target.Read();
    // Kept as angles, so that a track for one axis can leave the other two at rest.
    if (track.mixing == Mixing::Degrees) target.restDegrees = ToEuler(AsRotation(target.rest));
    return int(m_targets.size()) - 1;
}

void Pose::Add(int index, const ClipTrack& track, float time, float weight) {
    if (!IsBound(index)) return;
    Target& target = m_targets[index];
    if (track.mixing == Mixing::Choices) {
        // Choices can't be averaged, so the greatest weight in the layer wins, and the later track
        // wins a tie: with weights 0.3, 0.7 and 0.7, the third is chosen.
        if (weight < target.weights.x) return;
        target.weights.x = weight;
        // Points into the track's list, which must stay unchanged until Write has used the choice.
        target.choice = &track.choices[std::size_t(track.parts[0].At(time))];
    } else if (track.mixing == Mixing::Degrees) {
        const Vector4 rotation = AsNumbers(target.RotationAt(track, time));
        // A quaternion and its negative are the same rotation. Without the change of sign, two
        // similar rotations with opposite signs would cancel out.
        target.sum += rotation * (glm::dot(rotation, target.sum) < 0 ? -weight : weight);
        target.weights += weight;
    } else {
        // Each axis has its own weight, so an axis without keys keeps weight 0 and MixLayer leaves
        // it as it was.
        for (int i = 0; i < 4; ++i) {
            if (track.parts[i].Empty()) continue;
            float number = track.parts[i].At(time);
            if (track.relative[i])
                number = track.property == Property::Scale ? target.rest[i] * number : target.rest[i] + number;
            target.sum[i] += number * weight;
            target.weights[i] += weight;
        }
    }
}

void Pose::EndLayer(bool overRest) {
    for (Target& target : m_targets) {
        // A target without weight in this layer is skipped, but with `overRest` it goes on, so
        // that it returns to its rest value.
        if (!target.owner || (target.weights == Vector4() && !overRest)) continue;
        if (target.mixing != Mixing::Choices) {
            // Only the first layer that moves the target in a frame chooses the base. Higher
            // layers mix with the result so far.
            if (!target.moved) target.value = overRest ? target.rest : target.Read();
            target.MixLayer();
        }
        target.moved = true;
        target.sum = target.weights = {};
    }
}

void Pose::Write() {
    PooledList<Ref<Component>> changed;
    // Loop by index, because m_targets may grow: an object that Write() switches on can start new clips.
    for (std::size_t i = 0; i < m_targets.size(); ++i) {
        const Ref<Tracked> owner = m_targets[i].owner;
        // The owner is tested again after the write, because setting a value can run code that
        // destroys it.
        if (!std::exchange(m_targets[i].moved, false) || !owner || !m_targets[i].Write() || !owner) continue;
        // Target::Write returns true only for fields, and this cast relies on their owner being a
        // component.
        const Ref<Component> component = static_cast<Component&>(*owner);
        if (std::ranges::count(changed, component) == 0) changed.push_back(component);
    }
    // Told after all writes and once each, so a component with three animated fields gets one call
    // and sees all three new values.
    for (const Ref<Component>& component : changed)
        if (component) component->NoteValuesWritten();
}

// A field that doesn't consist of floats is converted to and from a single float, in x.
const Shape& Pose::Target::NumbersShape() const {
    return field.GetShape()->kind == Shape::Kind::Floats ? *field.GetShape() : ShapeOf<float>();
}

Vector4 Pose::Target::Read() const {
    if (property == Property::Position) return {GetObject().LocalPosition(), 0};
    if (property == Property::Rotation) return AsNumbers(GetObject().LocalRotation());
    if (property == Property::Scale) return {GetObject().LocalScale(), 0};

    const Value present = field.Read();
    if (mixing == Mixing::Degrees) return AsNumbers(present.As<Quaternion>().value_or(noRotation));
    Vector4 numbers;
    present.Write(&numbers, NumbersShape());
    return numbers;
}

Value Pose::Target::ReadChoice() const {
    return property == Property::Active ? Value(GetObject().SwitchedOn()) : field.Read();
}

// Absolute keys replace rest angles axis by axis. Relative keys form a second rotation, applied in
// the local axes of the first.
Quaternion Pose::Target::RotationAt(const ClipTrack& track, float time) const {
    Vector3 degrees = restDegrees, added;
    for (int i = 0; i < 3; ++i)
        if (!track.parts[i].Empty()) (track.relative[i] ? added : degrees)[i] = track.parts[i].At(time);
    // Unchanged angles use the stored quaternion, which avoids a detour through Euler angles.
    const Quaternion base = degrees == restDegrees ? AsRotation(rest) : FromEuler(degrees);
    return added == Vector3() ? base : base * FromEuler(added);
}

void Pose::Target::MixLayer() {
    if (mixing == Mixing::Degrees && glm::dot(value, sum) < 0) value = -value;
    // Weights below 1 let the lower layers show through: a sample of 8 with weight 0.25 over 4
    // gives 2 + 4 * 0.75 = 5. Weights above 1 are averaged: 8 and 4 with weight 1 each give 12 / 2
    // = 6.
    value = sum / glm::max(weights, 1.0f) + value * (1.0f - glm::min(weights, 1.0f));
    // A weighted sum of quaternions is usually shorter than 1 and would not be a pure rotation.
    if (mixing == Mixing::Degrees) value = AsNumbers(Normalised(AsRotation(value)));
}

bool Pose::Target::Write() {
    // Taking the pointer also clears it, so a later frame without a choice falls back to the rest
    // choice.
    const Value& chosen = choice ? *std::exchange(choice, nullptr) : restChoice;
    switch (property) {
    case Property::Position: GetObject().SetLocalPosition(value); break;
    case Property::Rotation: GetObject().SetLocalRotation(AsRotation(value)); break;
    case Property::Scale: GetObject().SetLocalScale(value); break;
    case Property::Active: GetObject().SetActive(chosen.As<bool>().value_or(true)); break;
    case Property::Field:
        return mixing == Mixing::Choices ? field.WriteQuietly(chosen) : field.WriteQuietly(FieldValue());
    }
    return false;
}

Value Pose::Target::FieldValue() const {
    if (mixing == Mixing::Degrees) return AsRotation(value);
    Value numbers;
    numbers.Read(&value, NumbersShape());
    return numbers;
}

}
