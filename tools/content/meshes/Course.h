#pragma once
#include "content/Recipe.h"

namespace content {

// A way through space that begins at the origin, heading along +z. What is modelled straight can be bent onto it.
class Course {
public:
    // Turns are spread evenly over the stretch; rise, aside and roll ease in and out; the bank is gone at both ends.
    struct Stretch {
        float length = 1;
        float turn = 0, loop = 0, roll = 0, bank = 0; // degrees: to the right; upwards; clockwise, both of them
        float rise = 0, aside = 0;
        float coil = 0; // it rolls around an axis this far above it, as a corkscrew
        DESCRIBE(Stretch, void, length, turn, loop, roll, bank, rise, aside, coil)
    };
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };

    explicit Course(std::vector<Stretch> stretches) : m_stretches(std::move(stretches)) {}

    float Length() const;
    // Before its start and behind its end it goes straight on.
    Pose At(float distance) const;

private:
    std::vector<Stretch> m_stretches;
};

}
