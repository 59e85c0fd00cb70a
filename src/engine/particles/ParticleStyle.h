#pragma once
#include "engine/animation/KeyedNumber.h"
#include "engine/base/Loader.h"
#include "engine/maths/Random.h"

namespace engine {

// A number that is drawn for each particle. Authored as [from, to], or as one number.
struct NumberRange {
    float Draw(RandomGenerator& chance) const { return from == to ? from : chance.NextFloat(from, to); }

    float from = 0, to = 0;
};
void LoadAuthored(NumberRange& range, const Authored& data, Loader& loader);

// Where particles are born and in which direction they leave, in their effect's space.
struct ParticleSource {
    // A ball and a disc are filled, a ring is the rim of the disc; the two flat ones lie across the direction.
    ENUMERATION(Form, Point, Ball, Disc, Ring, Box)
    struct Start {
        Vector3 position, direction;
    };

    Start Draw(RandomGenerator& chance) const;

    Form form = Form::Point;
    float radius = 0.5f;
    Vector3 box{1};
    Vector3 direction = Direction::up;
    float spread = 0;      // degrees off the direction; 180 is all around
    float outward = 0;     // share of the direction that leads away from the middle
    float randomShare = 0; // share of the direction that is left to chance

    DESCRIBE(ParticleSource, void, form, radius, box, direction, spread, outward, randomShare)
};

// Factors over a particle's life, from 0 to 1, by keys as in clips: { 0: 0, 0.2 OutBack: 1, 1: 0 }. 1 without keys.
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
