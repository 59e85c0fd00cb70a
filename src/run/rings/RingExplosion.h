#pragma once
#include "engine/physics/RigidBody.h"
#include "engine/sound/SoundClip.h"
#include "run/rings/RingBounce.h"
#include "run/rings/RingSequence.h"

// Shows the loss at a stumble: some of the held rings fly out of the runner, bounce and are gone. All that it needs is
// made once. On the ring object.
class RingExplosion : public Component {
protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Explosion {
        Ref<RingSequence> sequence;
        std::vector<std::unique_ptr<RingBounce>> bounces;
        float lifeTime = 0;
        bool active = false;
    };

    void InitialiseExplosionPool();
    std::vector<std::unique_ptr<RingBounce>> MakeBounces(int count);
    Explosion& FindFreeExplosion();
    void TriggerExplosion(Explosion& explosion);
    Vector3 CalculateForwardImpulse() const;
    static void UpdateRingPositions(Explosion& explosion);
    static void ShutdownExplosion(Explosion& explosion);

    void Event_OnRingExplosion();
    void Event_OnZoltDeath(std::string_view reason);
    void Event_OnZoltResurrection() { m_countDownsDisabled = false; }
    void Event_OnNewGameStarted() { m_countDownsDisabled = m_throwBackwards = false; }
    void Event_OnBossBattlePhaseStart(int phase);

    Ref<SoundClip> m_dropRingsClip;
    Ref<RigidBody> m_ringBody;         // a template, with a CollisionCallback
    std::string m_ringExplosionSource; // the bone from which rings fly
    int m_explosionRingCount = 20, m_explosionPoolCount = 3;
    float m_resetTimeOut = 3;

    std::vector<Explosion> m_explosions;
    bool m_countDownsDisabled = false; // the rings of a dead runner stay
    bool m_throwBackwards = false;     // while a boss chases, the camera looks back

    DESCRIBE(RingExplosion, Component, m_dropRingsClip, m_ringBody, m_ringExplosionSource, m_explosionRingCount,
             m_explosionPoolCount, m_resetTimeOut)
};
