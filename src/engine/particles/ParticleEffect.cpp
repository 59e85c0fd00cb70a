/*
 * Emits particles over time and draws them as textured quads. Play(), Stop() and Clear() reach the
 * effects of a whole object tree through ForEachBelow(), while the other steps concern one effect.
 * After Start(), Work() turns the time that has passed into calls of Spawn(), which stores only a
 * particle's values at birth. AddDraws() later works out each living particle's place and look
 * from its age. Both sides share m_particles and m_lastDeath, the time after which nothing is left
 * to draw.
 */
#include "engine/particles/ParticleEffect.h"
#include "engine/base/Clock.h"
#include "engine/maths/CosmeticChance.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(ParticleEffect);
DOWNLOADABLE(ParticleEffect, Play, Stop, Clear, Emit);

namespace {

// World units. An effect that moves farther than this in one frame counts as teleported, and leaves no trail of
// particles along its path.
constexpr float longestTrail = 10;
// Particles are invisible up to the first distance from the camera, and opaque from the second on.
constexpr float lensHides = 1.2f, lensShows = 3.2f;

// Limits the number of particles, because downloaded content may ask for any number.
int Bounded(int limit) { return std::min(limit, 10'000); }

// A round dot with a soft edge, the texture for effects that have neither a sprite nor a material
// texture.
struct SoftDot {
    SoftDot() {
        constexpr int size = 64;
        std::array<std::uint8_t, size * size> alpha;
        for (int i = 0; i < size * size; ++i) {
            // Maps the pixel's centre to the range -1 to 1, so `reach` is 0 in the middle of the
            // texture and 1 at the middle of each side.
            const float reach = Length((Vector2(i % size, i / size) + 0.5f) * (2.0f / size) - 1.0f);
            alpha[i] = std::uint8_t(SmoothStep(255, 0, InverseLerp(0.35f, 0.97f, reach)));
        }
        texture = Texture::MakeCoverage(size, size);
        texture->Write(0, 0, size, size, alpha);
    }

    Ref<Texture> texture;
};

// Fades out a particle near the camera, where it would fill the screen.
void FadeNear(Vector3 eye, std::array<Vertex, 4>& quad) {
    // The first and last corners must lie diagonally opposite each other, as Corners() returns
    // them. Only then is their mean the centre.
    const Vector3 centre = (quad.front().position + quad.back().position) / 2.0f;
    const float opacity = InverseLerp(lensHides, lensShows, Distance(eye, centre));
    for (Vertex& corner : quad) corner.colour.a = std::uint8_t(float(corner.colour.a) * opacity);
}

// The first three columns are the object's axes in world space, and their lengths are its scales.
// Scales of 1, 2 and 3 give 2.
float MeanScale(const Matrix& matrix) {
    return (Length(Vector3(matrix[0])) + Length(Vector3(matrix[1])) + Length(Vector3(matrix[2]))) / 3;
}

// A share of exactly 1 would give `count`, so the index is clamped: of 4 pictures, 0.5 picks index
// 2 and 1 picks index 3. `count` must be at least 1.
std::size_t PickIndex(float share, std::size_t count) {
    // `share` may be NaN, which TruncateToInt() turns into 0
    return std::size_t(Clamp(TruncateToInt(share * float(count)), 0, int(count) - 1));
}

// Calculates how far a particle has flown and fallen at a certain age, slowed down by drag.
struct Flight {
    Flight(float age, float drag) {
        // With hardly any drag, the formulas would divide by almost zero, so the ones for free
        // flight are used.
        const bool braked = drag > 0.01f;
        speedLeft = braked ? std::exp(-drag * age) : 1;
        way = braked ? (1 - speedLeft) / drag : age;
        fall = braked ? (age - way) / drag : age * age / 2;
    }

    // Factors for the motion of a particle slowed down by drag:
    //   start speed * speedLeft = speed that is left
    //   start speed * way = distance flown
    //   gravity * way = falling speed
    //   gravity * fall = distance fallen
    float speedLeft, way, fall;
};

}

template <class Visit> void ParticleEffect::ForEachBelow(const Visit& visit) const {
    GetObject().Walk(Include::Active, [&](const Object& object) {
        for (Component* component : object.Components())
            if (component->GetType().IsA(s_type)) visit(static_cast<ParticleEffect&>(*component));
        return true;
    });
}

void ParticleEffect::Play() {
    bool undisturbed = false;
    // Looks at the whole tree before anything starts. One effect that is alive and not interrupted
    // is enough to make Play() do nothing.
    ForEachBelow([&](const ParticleEffect& effect) { undisturbed |= effect.IsAlive() && !effect.m_interrupted; });
    if (!undisturbed) ForEachBelow([](ParticleEffect& effect) { effect.Start(); });
}

void ParticleEffect::Stop() {
    ForEachBelow([](ParticleEffect& effect) {
        effect.m_emitting = false;
        // Lets Play() start the effect again although its old particles are still alive.
        effect.m_interrupted = true;
    });
}

// Leaves m_emitting as it is, so an effect that is still emitting goes on with new particles.
void ParticleEffect::Clear() {
    ForEachBelow([](ParticleEffect& effect) { effect.DropParticles(); });
}

void ParticleEffect::StopAndClear() {
    Stop();
    Clear();
}

void ParticleEffect::Emit(int count) {
    if (!CanRun()) return;
    // Works without Play() and ignores the delay. A count of zero or less emits nothing.
    for (int i = 0; i < std::min(count, Bounded(m_limit)) && MakeRoom(); ++i) Spawn(Clock::Time());
}

bool ParticleEffect::IsPlaying() const {
    bool alive = false;
    ForEachBelow([&](const ParticleEffect& effect) { alive |= effect.IsAlive(); });
    return alive;
}

int ParticleEffect::ParticleCount() const {
    return int(std::ranges::count_if(m_particles, [](const Particle& each) { return each.LivesAt(Clock::Time()); }));
}

void ParticleEffect::SetFirstSprite(Ref<Sprite> sprite) {
    if (m_sprites.empty()) m_sprites.emplace_back();
    m_sprites[0] = sprite;
}

void ParticleEffect::OnEnable() {
    Renderer::OnEnable();
    // This may start child effects before their own OnEnable(). Their automatic Play() then finds
    // them alive and does nothing.
    if (m_automatic) Play();
}

void ParticleEffect::OnDisable() {
    Renderer::OnDisable();
    m_emitting = false;
    DropParticles();
}

void ParticleEffect::OnDestroy() {
    if (m_mesh) m_mesh->Destroy();
}

// Returns whether the effect may play. Component::Active() can't be used here: it is false until this effect's
// OnEnable() is called, and a parent effect may start this effect before that.
bool ParticleEffect::CanRun() const { return Enabled() && GetObject().Active(); }

bool ParticleEffect::IsAlive() const { return m_emitting || Clock::Time() < m_lastDeath; }

void ParticleEffect::Start() {
    if (!CanRun()) return;
    m_emitting = true;
    m_interrupted = false;
    m_startTime = Clock::Time();
    // Marks that nothing has been emitted yet, so that a burst at time 0 is not skipped and no
    // trail is drawn from an old position.
    m_emittedUntil.reset();
    Busy::Enlist(*this);
}

void ParticleEffect::DropParticles() {
    m_particles.clear();
    // With no death to wait for, IsAlive() depends on m_emitting alone.
    m_lastDeath = 0;
    m_interrupted = true;
}

bool ParticleEffect::Work() {
    const double zero = m_startTime + m_delay, elapsed = Clock::Time() - zero;
    // During the delay `elapsed` is negative: nothing is emitted, but the effect still reports
    // that it is busy.
    if (!m_emitting || elapsed < 0) return m_emitting;
    // An effect that doesn't loop emits only up to its duration, even if the frame ends later.
    const double until = m_loop ? elapsed : std::min<double>(elapsed, m_duration);
    if (m_rate > 0) EmitSteadily(zero, until);
    EmitBursts(zero, until);
    // Must come after both emitting methods, because they read the old value as the start of their
    // time span.
    m_emittedUntil = until;
    m_emitting = m_loop || elapsed < m_duration;
    return m_emitting;
}

// Spreads the new particles along the effect's path since the last frame, so that a fast effect leaves no gaps.
void ParticleEffect::EmitSteadily(double zero, double until) {
    const Vector3 position = m_world ? GetObject().Position() : Vector3();
    // Points from the new position back to the previous one. It is zero for particles in local
    // space, which move with the object anyway.
    Vector3 back = std::exchange(m_lastPosition, position) - position;
    if (!m_emittedUntil || Length(back) > longestTrail) back = {};

    const double from = m_emittedUntil.value_or(0), last = std::floor(until * m_rate);
    // Comparing rounded totals loses no fractions between frames. At 10 particles per second, from
    // 0.25 to 0.48 seconds, the totals are 2 and 4, so 2 are due, at 0.3 and 0.4 seconds. If the
    // limit cuts the number, the latest ones remain.
    const int due = std::min(TruncateToInt(last - std::floor(from * m_rate)), Bounded(m_limit));
    for (int toCome = due; toCome > 0 && MakeRoom(); --toCome) {
        const double time = (last - toCome + 1) / m_rate;
        // The earlier a particle was due, the farther back it starts. If `until` equals `from`,
        // none are due and this division is never reached.
        Spawn(zero + time, back * float((until - time) / (until - from)));
    }
}

void ParticleEffect::EmitBursts(double zero, double until) {
    const bool repeats = m_loop && m_duration > 0;
    const auto emit = [&](Burst burst) {
        // The time of the burst's latest repetition. Earlier repetitions in the same frame are skipped.
        const double time = burst.at + (repeats ? std::floor((until - burst.at) / m_duration) * m_duration : 0);
        // An empty m_emittedUntil compares as less than any time, so the first call lets a burst
        // at 0 through. With a burst at 0.5 and a loop of 2 seconds, `until` = 4.6 gives the time
        // 4.5, which is emitted unless an earlier call got that far.
        if (time < burst.at || time > until || time <= m_emittedUntil) return;
        for (int i = 0; i < std::min(burst.count, Bounded(m_limit)) && MakeRoom(); ++i) Spawn(zero + time);
    };
    emit({0, m_burst});
    std::ranges::for_each(m_bursts, emit);
}

void ParticleEffect::Spawn(double birth, Vector3 offset) {
    if (!MakeRoom()) return;
    RandomGenerator& chance = CosmeticChance();
    const ParticleSource::Start start = m_source.Draw(chance);
    Particle particle{
        .birth = birth,
        .life = m_life.Draw(chance),
        .size = m_size.Draw(chance),
        .angle = m_angle.Draw(chance),
        .spin = m_spin.Draw(chance),
        .position = start.position,
        .velocity = start.direction * m_speed.Draw(chance),
        .colour = m_colours.empty() ? Colours::white : m_colours[chance.Next(int(m_colours.size()))],
        .pick = float(chance.NextDouble()),
    };
    // World particles are converted once, at birth, so later movement of the object doesn't affect
    // them. Local ones are converted by Corners() at each draw.
    if (m_world) {
        const Matrix& toWorld = GetObject().LocalToWorld();
        particle.position = TransformPoint(toWorld, particle.position) + offset;
        particle.velocity = TransformVector(toWorld, particle.velocity);
    }
    m_particles.push_back(particle);
    // A particle with a short life must not bring the last death forward.
    m_lastDeath = std::max(m_lastDeath, birth + particle.life);
}

bool ParticleEffect::MakeRoom() {
    // Dead particles are removed only when the list would have to grow or the limit is reached,
    // which keeps other calls cheap. If living particles fill the limit, the new one is dropped.
    if (m_particles.size() == m_particles.capacity() || std::ssize(m_particles) >= Bounded(m_limit))
        std::erase_if(m_particles, [](const Particle& each) { return !each.LivesAt(Clock::Time()); });
    return std::ssize(m_particles) < Bounded(m_limit);
}

void ParticleEffect::AddDraws(DrawList& list) {
    if (Clock::Time() >= m_lastDeath) return;
    if (!m_mesh) m_mesh = Asset::Make<Mesh>("Particles");
    MeshData& data = m_mesh->Edit();
    data.Clear();
    const Setup setup = SetupFor(list.GetView());
    for (const Particle& particle : m_particles) {
        if (!particle.LivesAt(Clock::Time())) continue;
        std::array<Vertex, 4> corners = Corners(particle, setup);
        FadeNear(list.GetView().position, corners);
        data.AddQuad(corners);
    }

    Draw draw = StartDraw(0, m_additive ? Shader::Additive : Shader::Transparent);
    draw.mesh = m_mesh.Get();
    draw.range = m_mesh->Whole();
    // Corners() already returns world positions.
    draw.matrix = Matrix(1);
    draw.twoSided = true;
    draw.joinable = true;
    if (!m_sprites.empty() && m_sprites[0]) draw.texture = m_sprites[0]->GetTexture().Get();
    else if (!draw.material->GetTexture()) draw.texture = Shared<SoftDot>().texture.Get();
    list.Add(draw);
}

ParticleEffect::Setup ParticleEffect::SetupFor(const View& view) const {
    const Object& object = GetObject();
    // The scale comes from the object even for world particles, so their size and gravity still
    // follow it.
    Setup setup{m_world ? Matrix(1) : object.LocalToWorld(), MeanScale(object.LocalToWorld()), view.right, view.up};
    if (m_facing == Facing::Camera) return setup;
    setup.right = object.Right();
    setup.up = m_facing == Facing::Flat ? object.Forward() : object.Up();
    return setup;
}

std::array<Vertex, 4> ParticleEffect::Corners(const Particle& particle, const Setup& setup) const {
    // Subtracts in double precision first, because a float would be too coarse for a large game
    // time.
    const float age = std::max(0.0f, float(Clock::Time() - particle.birth)), share = age / particle.life;
    const Flight flight(age, m_drag);
    const Vector3 pull = Direction::down * m_gravity * setup.scale;
    const Vector3 launch = TransformVector(setup.toWorld, particle.velocity);
    // Without drag, a launch speed of 5 upwards and a pull of 10 give 5 * 1 - 10 * 0.5 = 0 after
    // one second: the particle is back at its starting height.
    const Vector3 centre = TransformPoint(setup.toWorld, particle.position) + launch * flight.way + pull * flight.fall;

    const float angle = (particle.angle + particle.spin * age) * degreesToRadians;
    Vector2 top(-std::sin(angle), std::cos(angle));
    Vector2 half(particle.size * m_sizeOverLife.At(share) * setup.scale / 2);
    if (m_stretch > 0) {
        const Vector3 velocity = launch * flight.speedLeft + pull * flight.way;
        const Vector2 seen(Dot(velocity, setup.right), Dot(velocity, setup.up));
        // A stretched particle points along its visible motion instead of its angle. If no motion
        // is visible, the angle still counts.
        if (!IsZero(seen)) top = Normalised(seen);
        half.y += Length(seen) * m_stretch / 2;
    }
    const Vector3 up = (setup.right * top.x + setup.up * top.y) * half.y;
    // This is `top` turned by a quarter, so the quad keeps its right angles.
    const Vector3 right = (setup.right * top.y - setup.up * top.x) * half.x;

    Colour colour = particle.colour * m_colourOverLife.At(share);
    colour.a *= m_alphaOverLife.At(share);
    const Colour32 bytes = ToColour32(colour);
    const Rect area = PictureArea(m_animated ? share : particle.pick);
    const auto corner = [&](Vector3 position, float u, float v) {
        return Vertex{position, Direction::up, {u, v}, bytes};
    };
    return {corner(centre - right - up, area.x, area.y), corner(centre + right - up, area.XMax(), area.y),
            corner(centre - right + up, area.x, area.YMax()), corner(centre + right + up, area.XMax(), area.YMax())};
}

Rect ParticleEffect::PictureArea(float share) const {
    if (!m_sprites.empty())
        if (const Ref<Sprite> sprite = m_sprites[PickIndex(share, m_sprites.size())]) return sprite->Area();
    // At least one column and row, so that the division below is valid and PickIndex() has
    // something to pick.
    const std::size_t columns = std::max(1, m_sheet[0]), rows = std::max(1, m_sheet[1]);
    // In a sheet of 4 columns and 2 rows, index 5 is column 1 of the lower row, whose area starts
    // at (0.25, 0).
    const std::size_t index = PickIndex(share, columns * rows);
    const Vector2 tile = 1.0f / Vector2(columns, rows);
    // Pictures are numbered row by row from the top left, but texture coordinates begin at the bottom left.
    return {float(index % columns) * tile.x, float(rows - 1 - index / columns) * tile.y, tile.x, tile.y};
}

}
