#pragma once
#include "content/meshes/Course.h"

namespace content {

// The flight of the camera through a set piece. The author names a few shots by the runner's distance along the course;
// the game gets a key for every few units of it.
class CameraPath {
public:
    // One of the first three says where the camera is while the runner is `at`. From shot to shot it eases over.
    struct Shot {
        std::optional<Vector3> chase; // right of the way, above it, and along it from him; it rolls with the way
        std::optional<Vector3> along; // the same, as if the way neither rolled nor banked
        std::optional<Vector3> from;  // a fixed place on the piece
        float at = 0;
        float lead = 8;    // how far before him it looks at the way
        float upright = 0; // how much of the way's tilt a chase leaves out, from 0 to 1
        DESCRIBE(Shot, void, chase, along, from, at, lead, upright)
    };
    struct Key {
        Course::Pose gate, camera;
    };

    // What is wrong with the shots; empty if they can be flown.
    static std::string Fault(std::span<const Shot> shots, float courseLength);

    CameraPath(std::vector<Shot> shots, std::vector<Course::Stretch> stretches);

    std::vector<Key> Keys() const; // up to the end of the course
    int HandBackKey() const;       // the one at the last shot, from which the run's camera takes over

private:
    struct View {
        Vector3 position, lookAt, up;
    };

    int KeyCount() const;
    View ViewOf(const Shot& shot, float distance) const;
    View ViewAt(float distance) const;

    std::vector<Shot> m_shots;
    Course m_course, m_unrolledCourse;
};

}
