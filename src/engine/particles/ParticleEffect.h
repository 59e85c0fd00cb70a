#pragma once
#include "engine/animation/BusyList.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/particles/ParticleStyle.h"

namespace engine {

// Sparks, dust, confetti. Playing, stopping and clearing act on this effect and on all below it.
// A particle's place follows from its age, so nothing is moved in frames that are not drawn.
class ParticleEffect : public Renderer {
public:
    // Towards the camera; lying in the effect's x-z plane; standing in its x-y plane.
    ENUMERATION(Facing, Camera, Flat, Upright)

    void Play(); // changes nothing while it plays, unless it was stopped or cleared
    void Stop(); // the particles that are there live on
    void Clear();
    void StopAndClear();
    void Emit(int count); // from this effect alone
    // From the start, delay included, until emission has ended and the last particle has died.
    bool IsPlaying() const;
    int ParticleCount() const; // of this effect alone

    float Duration() const { return m_duration; }
    float Lifetime() const { return std::max(m_life.from, m_life.to); }
    float Delay() const { return m_delay; }
    void SetDelay(float seconds) { m_delay = seconds; }
    void SetFirstSprite(Ref<Sprite> sprite);
    float RandomShare() const { return m_source.randomShare; } // of the direction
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
        Vector3 position, velocity; // at birth
        Colour colour;
        float pick; // of a picture, from 0 up to 1
    };
    // What carries particles into the world in one view.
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
    // `zero` is the game time at which the delay ended; `until` counts from there.
    void EmitSteadily(double zero, double until);
    void EmitBursts(double zero, double until);
    void Spawn(double birth, Vector3 offset = {});
    bool MakeRoom();
    Setup SetupFor(const View& view) const;
    std::array<Vertex, 4> Corners(const Particle& particle, const Setup& setup) const;
    Rect PictureArea(float share) const;

    // When
    bool m_automatic = false; // it plays whenever its object is activated
    bool m_loop = false;
    float m_duration = 1, m_delay = 0;
    float m_rate = 0; // a second
    int m_burst = 0;  // at the start of each pass
    std::vector<Burst> m_bursts;
    int m_limit = 200;

    // Motion
    ParticleSource m_source;
    bool m_world = false; // particles stay behind when the effect moves
    NumberRange m_life{1, 1}, m_speed{1, 1}, m_angle, m_spin;
    float m_gravity = 0, m_drag = 0;

    // Look
    NumberRange m_size{0.2f, 0.2f};
    FactorOverLife m_sizeOverLife, m_alphaOverLife;
    std::vector<Colour> m_colours; // each particle takes one
    ColourOverLife m_colourOverLife;
    bool m_additive = false;
    Facing m_facing = Facing::Camera;
    float m_stretch = 0;                // a particle is longer by the way that it makes in these seconds
    std::vector<Ref<Sprite>> m_sprites; // of one texture
    std::array<int, 2> m_sheet{1, 1};   // columns and rows of the material's picture, if there are no sprites
    bool m_animated = false;            // a particle shows all pictures in turn, not one by chance

    PooledList<Particle> m_particles; // dead ones stay until their room is needed
    double m_startTime = 0, m_lastDeath = 0;
    std::optional<double> m_emittedUntil;
    Vector3 m_lastPosition;
    bool m_emitting = false, m_interrupted = false, m_enlisted = false;
    Ref<Mesh> m_mesh; // owned

    DESCRIBE(ParticleEffect, Renderer, m_automatic, m_loop, m_duration, m_delay, m_rate, m_burst, m_bursts, m_limit,
             m_source, m_world, m_life, m_speed, m_angle, m_spin, m_gravity, m_drag, m_size, m_sizeOverLife,
             m_alphaOverLife, m_colours, m_colourOverLife, m_additive, m_facing, m_stretch, m_sprites, m_sheet,
             m_animated, Play, Stop, Clear, Emit)
};

}
