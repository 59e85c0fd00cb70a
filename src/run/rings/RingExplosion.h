#pragma once
#include "engine/physics/RigidBody.h"
#include "engine/sound/SoundClip.h"
#include "run/rings/RingBounce.h"
#include "run/rings/RingSequence.h"

// Shows how the runner loses rings in a stumble: some rings fly off, bounce and disappear. Must be on the same object
// as the RingGenerator.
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
    void Event_OnNewGameStarted() { m_countDownsDisabled = m_throwBackwards = false; }
    void Event_OnBossBattlePhaseStart(int phase);

    Ref<SoundClip> m_dropRingsClip;
    Ref<RigidBody> m_ringBody;         // template for a lost ring; must have a CollisionCallback
    std::string m_ringExplosionSource; // name of the bone from which rings fly
    int m_explosionRingCount = 20, m_explosionPoolCount = 3;
    float m_resetTimeOut = 3;

    std::vector<Explosion> m_explosions;
    bool m_countDownsDisabled = false; // if true, lost rings don't time out; set from a death until the next run
    bool m_throwBackwards = false;     // if true, lost rings fly backwards; set while a boss chases the runner

    DESCRIBE(RingExplosion, Component, m_dropRingsClip, m_ringBody, m_ringExplosionSource, m_explosionRingCount,
             m_explosionPoolCount, m_resetTimeOut)
};
