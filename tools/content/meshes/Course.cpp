/*
 * Works out positions and directions along a chain of stretches. At walks through them from the
 * start and joins the pose that Along gives for each one to the pose reached so far, so a stretch
 * is always described relative to the end of the one before.
 */
#include "content/meshes/Course.h"
#include "engine/maths/Maths.h"

namespace content {

// Returns the pose at a fraction of the stretch (0 to 1), relative to the start of the stretch.
static Course::Pose Along(const Course::Stretch& stretch, float share) {
    // Turn and loop together form one rotation: the direction of this vector is its axis and its
    // length the angle in degrees.
    const Vector3 turning(-stretch.loop, stretch.turn, 0);
    const Vector3 axis = Normalised(turning);
    const float angle = Length(turning) * degreesToRadians;
    const Quaternion heading = FromAxisAngle(axis, Length(turning) * share);
    // An arc of length 1, scaled by the stretch's length below. A turn of 90 degrees ends 0.637
    // ahead and 0.637 to the right. Without any angle the division would fail, so the path is a
    // straight line.
    const Vector3 onArc = angle == 0 ? Direction::forward * share
                                     : (Direction::forward * std::sin(angle * share) +
                                        Cross(axis, Direction::forward) * (1 - std::cos(angle * share))) /
                                           angle;

    const Vector3 shift(stretch.aside, stretch.rise, 0);
    // `easedSlope` is the derivative of `eased`. It is 0 at both ends, so a rise or shift adds no
    // kink where stretches meet.
    const float eased = SmoothStep(0, 1, share), easedSlope = 6 * share * (1 - share);
    const float sway = std::sin(pi * share);
    const Quaternion roll = FromAxisAngle(Direction::back, stretch.roll * eased + stretch.bank * sway * sway);
    const Vector3 up = roll * Direction::up;
    const Vector3 aroundCoil = Cross(up, Direction::back) * stretch.coil * stretch.roll * degreesToRadians;

    const Vector3 ahead = Direction::forward * stretch.length + (shift + aroundCoil) * easedSlope;
    return {onArc * stretch.length + heading * (shift * eased + (Direction::up - up) * stretch.coil),
            heading * LookRotation(ahead, up)};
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
        // Skips a stretch without length, by which the next line would divide.
        if (walked <= 0) continue;
        const Pose step = Along(stretch, walked / stretch.length);
        pose = {pose.position + pose.rotation * step.position, Normalised(pose.rotation * step.rotation)};
        distance -= walked;
    }
    // What remains is negative before the start or the surplus after the end: 15 on a course of
    // length 10 leaves 5.
    pose.position += pose.rotation * Direction::forward * distance;
    return pose;
}

}
