#pragma once
#include "content/meshes/Course.h"

namespace content {

// The movement of the camera through a set piece. Content only lists a few shots; the game needs a key every few units.
class CameraPath {
public:
    // The camera's view when the runner is `at` this distance along the course. Its position is given by exactly one of
    // `chase`, `along` and `from`. The camera moves smoothly from shot to shot.
    struct Shot {
        std::optional<Vector3> chase; // camera position: to the right of the runner, above, ahead; tilts with the track
        std::optional<Vector3> along; // camera position like `chase`, but stays level where the track rolls
        std::optional<Vector3> from;  // camera position that is fixed on the track piece
        float at = 0;
        float lead = 8;    // the camera looks at the track this far ahead of the runner
        float upright = 0; // for `chase`: how much of the track's tilt the camera ignores, from 0 to 1
        DESCRIBE(Shot, void, chase, along, from, at, lead, upright)
    };
    struct Key {
        Course::Pose gate, camera;
    };

    // Returns what is wrong with the shots, or an empty text.
    static std::string Fault(std::span<const Shot> shots, float courseLength);

    CameraPath(std::vector<Shot> shots, std::vector<Course::Stretch> stretches);

    std::vector<Key> Keys() const; // up to the end of the course
    int HandBackKey() const;       // the index of the last shot's key, after which the run's normal camera takes over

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
