#include "content/meshes/Course.h"
#include "engine/maths/Maths.h"

namespace content {

// The pose at a share of the stretch, seen from its start.
static Course::Pose Along(const Course::Stretch& stretch, float share) {
    const Vector3 turning(-stretch.loop, stretch.turn, 0);
    const Vector3 axis = Normalised(turning);
    const float angle = Length(turning) * degreesToRadians;
    const Quaternion heading = FromAxisAngle(axis, Length(turning) * share);
    const Vector3 onArc = angle == 0 ? Direction::forward * share
                                     : (Direction::forward * std::sin(angle * share) +
                                        Cross(axis, Direction::forward) * (1 - std::cos(angle * share))) /
                                           angle;

    const Vector3 shift(stretch.aside, stretch.rise, 0);
    const float eased = SmoothStep(0, 1, share), easedSlope = 6 * share * (1 - share);
    const Vector3 ahead = heading * Direction::forward * stretch.length + heading * shift * easedSlope;
    const float sway = std::sin(pi * share);
    const Quaternion roll = FromAxisAngle(Direction::back, stretch.roll * eased + stretch.bank * sway * sway);
    return {onArc * stretch.length + heading * shift * eased, LookRotation(ahead, heading * Direction::up) * roll};
}

float Course::Length() const {
    float length = 0;
    for (const Stretch& stretch : m_stretches) length += stretch.length;
    return length;
}

Course::Pose Course::At(float distance) const {
    Pose pose;
    for (const Stretch& stretch : m_stretches) {
        if (distance <= 0) break;
        const float walked = std::min(distance, stretch.length);
        if (walked <= 0) continue;
        const Pose step = Along(stretch, walked / stretch.length);
        pose = {pose.position + pose.rotation * step.position, Normalised(pose.rotation * step.rotation)};
        distance -= walked;
    }
    pose.position += pose.rotation * Direction::forward * distance;
    return pose;
}

}
