/*
 * Draws the random starts of particles and loads their ranges and curves from content data. A
 * source first picks a position in its form and a direction within the spread, then bends the
 * direction outwards and last towards pure chance. The curves are reset before loading, so data
 * without keys leaves them empty, which At() reads as white or a factor of 1.
 */
#include "engine/particles/ParticleStyle.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

// Returns a random direction. The angle between this direction and "up" is at most `degrees`. All such directions are
// equally likely.
Vector3 AboutUp(float degrees, RandomGenerator& chance) {
    // Equal steps of height cut equal areas from a sphere, so a uniform height makes all
    // directions equally likely. For 180 degrees it ranges from -1 to 1.
    const float height = chance.NextFloat(std::cos(degrees * degreesToRadians), 1), turn = chance.NextFloat(0, 2 * pi);
    // Rounding could make the difference slightly negative, and its root NaN.
    const float across = std::sqrt(std::max(0.0f, 1 - height * height));
    return {across * std::cos(turn), height, across * std::sin(turn)};
}

Vector3 OnLevelCircle(RandomGenerator& chance) {
    const float turn = chance.NextFloat(0, 2 * pi);
    return {std::cos(turn), 0, std::sin(turn)};
}

Vector3 DrawPosition(const ParticleSource& source, Quaternion fromUp, RandomGenerator& chance) {
    const auto share = [&] { return chance.NextFloat(0, 1); };
    switch (source.form) {
    case ParticleSource::Form::Point: break;
    case ParticleSource::Form::Ball: {
        // Volume grows with the cube of the radius. Without the cube root, particles would crowd
        // at the centre.
        const float reach = std::cbrt(share()) * source.radius;
        return AboutUp(180, chance) * reach;
    }
    case ParticleSource::Form::Disc: {
        // Area grows with the square of the radius, so a share of 0.25 gives half the radius.
        const float reach = std::sqrt(share()) * source.radius;
        return fromUp * OnLevelCircle(chance) * reach;
    }
    case ParticleSource::Form::Ring: return fromUp * OnLevelCircle(chance) * source.radius;
    case ParticleSource::Form::Box: return (Vector3{share(), share(), share()} - 0.5f) * source.box;
    }
    return {};
}

// Empty data is accepted silently and just means that there are no keys.
bool HasKeys(const Authored& data, Loader& loader) {
    if (!data.IsMap() && !data.IsEmpty()) loader.Mistake(data, "keys are a map from shares of the life to values");
    return data.IsMap();
}

}

ParticleSource::Start ParticleSource::Draw(RandomGenerator& chance) const {
    const Quaternion fromUp = FromToRotation(Direction::up, direction);
    Start start{DrawPosition(*this, fromUp, chance), fromUp * AboutUp(spread, chance)};
    if (outward != 0) start.direction = Normalised(Lerp(start.direction, Normalised(start.position), outward));
    // Comes last, so a randomShare of 1 overrides both spread and outward.
    if (randomShare != 0) start.direction = Normalised(Lerp(start.direction, AboutUp(180, chance), randomShare));
    return start;
}

Colour ColourOverLife::At(float share) const {
    // All four channels get their keys together, so checking one is enough.
    if (channels[0].Empty()) return Colours::white;
    return {channels[0].At(share), channels[1].At(share), channels[2].At(share), channels[3].At(share)};
}

void LoadAuthored(NumberRange& range, const Authored& data, Loader& loader) {
    Vector2 ends;
    // A single number arrives as text and becomes both ends of the range.
    if (data.IsText()) loader.Load(ends.x, data);
    else loader.Load(ends, data);
    range = {ends.x, data.IsText() ? ends.x : ends.y};
}

void LoadAuthored(FactorOverLife& factor, const Authored& data, Loader& loader) {
    factor = {};
    if (!HasKeys(data, loader)) return;
    for (const Authored& item : data.items) {
        KeyedNumber::Key key = LoadKeyTime(item, Easing::Smooth, loader);
        loader.Load(key.value, item);
        factor.keyed.Add(key);
    }
    factor.keyed.Finish();
}

void LoadAuthored(ColourOverLife& colour, const Authored& data, Loader& loader) {
    colour = {};
    if (!HasKeys(data, loader)) return;
    for (const Authored& item : data.items) {
        const KeyedNumber::Key key = LoadKeyTime(item, Easing::Smooth, loader);
        Colour value;
        loader.Load(value, item);
        const float channels[] = {value.r, value.g, value.b, value.a};
        for (int i = 0; i < 4; ++i) colour.channels[i].Add({key.time, channels[i], key.easing});
    }
    for (KeyedNumber& channel : colour.channels) channel.Finish();
}

}
