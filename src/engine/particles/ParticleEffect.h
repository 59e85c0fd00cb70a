#pragma once
#include "engine/animation/BusyList.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/particles/ParticleStyle.h"

namespace engine {

// An effect such as sparks, dust or confetti. Play(), Stop() and Clear() also act on the particle effects of all child
// objects. A particle's position is calculated from its age, and only when the effect is drawn.
class ParticleEffect : public Renderer {
public:
    // How particles are turned: towards the camera, flat in the effect's x-z plane, or upright in its x-y plane.
    ENUMERATION(Facing, Camera, Flat, Upright)

    // Does nothing if the effect is already playing. After Stop() or Clear(), it can be started again at once.
    void Play();
    void Stop(); // existing particles live on
    void Clear();
    void StopAndClear();
    void Emit(int count); // emits from this object only, not from child objects
    // True from Play() until the effect has stopped emitting and its last particle has died. The particle effects of
    // child objects count too.
    bool IsPlaying() const;
    int ParticleCount() const; // counts only the particles of this object, not those of child objects

    float Duration() const { return m_duration; }
    float Lifetime() const { return std::max(m_life.from, m_life.to); }
    float Delay() const { return m_delay; }
    void SetDelay(float seconds) { m_delay = seconds; }
    void SetFirstSprite(Ref<Sprite> sprite);
    float RandomShare() const { return m_source.randomShare; } // 0 to 1: how random the particles' directions are
    void SetRandomShare(float share) { m_source.randomShare = share; }
    bool PlaysAutomatically() const { return m_automatic; }

    void AddDraws(DrawList& list) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    using Busy = BusyList<ParticleEffect, Stage::Effects>;
    friend Busy;

    struct Burst {
        float at = 0;
        int count = 0;
        DESCRIBE(Burst, void, at, count)
    };
    struct Particle {
        bool LivesAt(double time) const { return time < birth + life; }

        double birth;
        float life, size, angle, spin;
        Vector3 position, velocity; // at the particle's birth
        Colour colour;
        float pick; // 0 to 1, chooses one of the pictures
    };
    // Values for placing the particles in the world. The pictures of the particles lie in the plane of `right` and
    // `up`.
    struct Setup {
        Matrix toWorld;
        float scale;
        Vector3 right, up;
    };

    template <class Visit> void ForEachBelow(const Visit& visit) const;
    bool CanRun() const;
    bool IsAlive() const;
    void Start();
    void DropParticles();
    bool Work();
    // Emits the particles that are due since the previous call. `zero` is the game time at which the effect began to
    // emit. `until` is the number of seconds since then.
    void EmitSteadily(double zero, double until);
    void EmitBursts(double zero, double until);
    void Spawn(double birth, Vector3 offset = {});
    bool MakeRoom();
    Setup SetupFor(const View& view) const;
    std::array<Vertex, 4> Corners(const Particle& particle, const Setup& setup) const;
    Rect PictureArea(float share) const;

    // When the effect plays, and how many particles it emits
    bool m_automatic = false; // plays whenever its object is activated
    bool m_loop = false;
    float m_duration = 1, m_delay = 0;
    float m_rate = 0; // particles per second
    int m_burst = 0;  // particles emitted at once at the start, and again with each loop
    std::vector<Burst> m_bursts;
    int m_limit = 200;

    // Where the particles start, and how they move
    ParticleSource m_source;
    bool m_world = false; // true: particles stay behind when the effect moves
    NumberRange m_life{1, 1}, m_speed{1, 1}, m_angle, m_spin;
    float m_gravity = 0, m_drag = 0;

    // How the particles look
    NumberRange m_size{0.2f, 0.2f};
    FactorOverLife m_sizeOverLife, m_alphaOverLife;
    std::vector<Colour> m_colours; // each particle gets a random one
    ColourOverLife m_colourOverLife;
    bool m_additive = false;
    Facing m_facing = Facing::Camera;
    float m_stretch = 0;                // extra length of a particle = its speed * m_stretch
    std::vector<Ref<Sprite>> m_sprites; // all from the same texture
    // columns and rows of pictures in the material's texture; used only if m_sprites contains no sprite
    std::array<int, 2> m_sheet{1, 1};
    bool m_animated = false; // each particle shows all pictures in turn instead of a random one

    PooledList<Particle> m_particles; // dead particles stay in the list until their place is needed
    double m_startTime = 0, m_lastDeath = 0;
    std::optional<double> m_emittedUntil;
    Vector3 m_lastPosition;
    bool m_emitting = false, m_interrupted = false, m_enlisted = false;
    Ref<Mesh> m_mesh; // destroyed with this effect

    DESCRIBE(ParticleEffect, Renderer, m_automatic, m_loop, m_duration, m_delay, m_rate, m_burst, m_bursts, m_limit,
             m_source, m_world, m_life, m_speed, m_angle, m_spin, m_gravity, m_drag, m_size, m_sizeOverLife,
             m_alphaOverLife, m_colours, m_colourOverLife, m_additive, m_facing, m_stretch, m_sprites, m_sheet,
             m_animated, Play, Stop, Clear, Emit)
};

}
