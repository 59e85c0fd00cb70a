/*
 * Turns a few camera shots into evenly spaced keys along a course. Keys samples ViewAt at each
 * step; ViewAt blends the views of the two neighbouring shots, which ViewOf works out from the
 * track. A second course without roll and bank supplies the level views. The shots must have
 * passed Fault, because the other methods rely on its rules without checking them.
 */
#include "content/segments/CameraPath.h"

namespace content {
namespace {

constexpr float keySpacing = 6;
constexpr float lookHeight = 1; // the camera looks at a point this far above the track

std::vector<Course::Stretch> Unrolled(std::vector<Course::Stretch> stretches) {
    for (Course::Stretch& stretch : stretches) stretch.roll = stretch.bank = 0;
    return stretches;
}

// The z offset is travelled along the course, so it follows bends: -5 at distance 20 starts from
// the pose at 15.
Vector3 Beside(const Course& course, float distance, Vector3 offset) {
    const Course::Pose pose = course.At(distance + offset.z);
    return pose.position + pose.rotation * Vector3(offset.x, offset.y, 0);
}

}

std::string CameraPath::Fault(std::span<const Shot> shots, float courseLength) {
    if (std::ranges::any_of(shots, [](const Shot& shot) { return !!shot.chase + !!shot.along + !!shot.from != 1; }))
        return "a shot has one of the keys chase, along and from";
    // Equal distances are refused too, since ViewAt divides by the gap between neighbours.
    if (std::ranges::adjacent_find(shots, std::greater_equal(), &Shot::at) != shots.end())
        return "each shot is further along the course than the one before";
    // The lower limit keeps HandBackKey at 0 or above. On a course of 60, the upper limit is 48,
    // which gives key 7 of 0 to 9, so two keys still follow.
    if (!shots.empty() && (shots.back().at < keySpacing || shots.back().at > courseLength - 2 * keySpacing))
        return fmt::format("the last shot hands the view back: keep it from {} to {}", keySpacing,
                           courseLength - 2 * keySpacing);
    return {};
}

CameraPath::CameraPath(std::vector<Shot> shots, std::vector<Course::Stretch> stretches)
    : m_shots(std::move(shots)), m_course(stretches), m_unrolledCourse(Unrolled(stretches)) {}

int CameraPath::KeyCount() const { return m_shots.empty() ? 0 : int(m_course.Length() / keySpacing); }
int CameraPath::HandBackKey() const { return int(m_shots.back().at / keySpacing) - 1; }

std::vector<CameraPath::Key> CameraPath::Keys() const {
    std::vector<Key> keys;
    // Starts one step in, so index 0 lies at distance 6. That is why HandBackKey subtracts 1.
    for (int i = 1; i <= KeyCount(); ++i) {
        const View view = ViewAt(i * keySpacing);
        keys.push_back(
            {m_course.At(i * keySpacing), {view.position, LookRotation(view.lookAt - view.position, view.up)}});
    }
    return keys;
}

CameraPath::View CameraPath::ViewOf(const Shot& shot, float distance) const {
    const Vector3 ahead = Beside(m_course, distance, {0, lookHeight, shot.lead});
    if (shot.from) return {*shot.from, ahead, Direction::up};

    const Vector3 unrolledUp = m_unrolledCourse.At(distance).rotation * Direction::up;
    if (shot.along) {
        const Vector3 axis = Beside(m_unrolledCourse, distance, {shot.along->x, shot.along->y, shot.lead});
        // Looks halfway between the track ahead and a point ahead at the camera's own offset.
        return {Beside(m_unrolledCourse, distance, *shot.along), Lerp(ahead, axis, 0.5f), unrolledUp};
    }
    const Vector3 up = m_course.At(distance).rotation * Direction::up;
    return {Beside(m_course, distance, *shot.chase), ahead, Lerp(up, unrolledUp, shot.upright)};
}

CameraPath::View CameraPath::ViewAt(float distance) const {
    const auto next = std::ranges::upper_bound(m_shots, distance, {}, &Shot::at);
    if (next == m_shots.begin()) return ViewOf(m_shots.front(), distance);
    if (next == m_shots.end()) return ViewOf(m_shots.back(), distance);

    const Shot& last = *std::prev(next);
    const View from = ViewOf(last, distance), to = ViewOf(*next, distance);
    // Both views are taken at the current distance, so the camera keeps pace with the runner while
    // it blends.
    const float share = SmoothStep(0, 1, InverseLerp(last.at, next->at, distance));
    return {Lerp(from.position, to.position, share), Lerp(from.lookAt, to.lookAt, share), Lerp(from.up, to.up, share)};
}

}
