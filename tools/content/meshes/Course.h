#pragma once
#include "content/Recipe.h"

namespace content {

// A path through space that starts at the origin in the direction +z. Surface::Bend bends a straight model along it.
class Course {
public:
    // A part of the course. `turn` and `loop` are spread evenly over it, `rise`, `aside` and `roll` ease in and out,
    // and `bank` is 0 at both ends.
    struct Stretch {
        float length = 1;
        // In degrees: `turn` to the right, `loop` upwards, `roll` and `bank` clockwise. A `bank` is level again at the
        // end.
        float turn = 0, loop = 0, roll = 0, bank = 0;
        float rise = 0, aside = 0;
        float coil = 0; // with `roll`: rolls around an axis this far above the course, like a corkscrew
        DESCRIBE(Stretch, void, length, turn, loop, roll, bank, rise, aside, coil)
    };
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };

    explicit Course(std::vector<Stretch> stretches) : m_stretches(std::move(stretches)) {}

    float Length() const;
    // Returns the pose at a distance from the start. Beyond both ends, the course is straight.
    Pose At(float distance) const;

private:
    std::vector<Stretch> m_stretches;
};

}
