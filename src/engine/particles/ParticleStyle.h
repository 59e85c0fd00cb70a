#pragma once
#include "engine/animation/KeyedNumber.h"
#include "engine/base/Loader.h"
#include "engine/maths/Random.h"

namespace engine {

// The range from which each particle gets a random number. Written in the content files as [from, to], or as a single
// number.
struct NumberRange {
    float Draw(RandomGenerator& chance) const { return from == to ? from : chance.NextFloat(from, to); }

    float from = 0, to = 0;
};
void LoadAuthored(NumberRange& range, const Authored& data, Loader& loader);

// Where particles start and in which direction they fly, in their effect's local space.
struct ParticleSource {
    // The shape in which particles start. They fill a Ball, Disc or Box, but lie only on the edge of a Ring. Disc and
    // Ring are perpendicular to the field `direction`.
    ENUMERATION(Form, Point, Ball, Disc, Ring, Box)
    struct Start {
        Vector3 position, direction;
    };

    Start Draw(RandomGenerator& chance) const;

    Form form = Form::Point;
    float radius = 0.5f;
    Vector3 box{1};
    Vector3 direction = Direction::up;
    float spread = 0;      // largest random angle from `direction`, in degrees; 180 allows all directions
    float outward = 0;     // 0 to 1: how much particles fly away from the centre
    float randomShare = 0; // 0 to 1: how random the particles' directions are

    DESCRIBE(ParticleSource, void, form, radius, box, direction, spread, outward, randomShare)
};

// A factor that changes during a particle's life. The content files list its values at certain times, from 0 (birth) to
// 1 (death). In { 0: 0, 0.2 OutBack: 1, 1: 0 }, the factor rises from 0 to 1 with the easing OutBack, then falls to 0.
struct FactorOverLife {
    float At(float share) const { return keyed.Empty() ? 1 : keyed.At(share); }

    KeyedNumber keyed;
};
void LoadAuthored(FactorOverLife& factor, const Authored& data, Loader& loader);

struct ColourOverLife {
    Colour At(float share) const;

    std::array<KeyedNumber, 4> channels;
};
void LoadAuthored(ColourOverLife& colour, const Authored& data, Loader& loader);

}
