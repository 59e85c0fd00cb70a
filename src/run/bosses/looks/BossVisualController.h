#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Shows and hides the boss, makes the boss flash after a hit, and plays effects. Skips effects that aren't set.
class BossVisualController : public Component {
public:
    ENUMERATION(Part, Boss, Vehicle, All)

    bool Visible() const { return m_visible; }
    // Shows or hides the boss in the next OnLateUpdate().
    void SetVisible(bool visible) { m_visible = visible; }
    void Flash(Part part);

    void PlaySpawnMissileEffect() const; // at the launcher that fires
    void PlaySpawnMissileEffect1() const { Play(m_SpawnMissleEffect1); }
    void PlaySpawnMissileEffect2() const { Play(m_SpawnMissleEffect2); }
    void PlaySpawnMineEffect() const { Play(m_SpawnMineEffect); }
    void PlayAttackImpactEffect(int attackIndex) const;
    void PlayDefeatSmoke() const { Play(m_defeatSmoke); }

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    using Effect = Ref<ParticleEffect>;
    static void Play(Effect effect);

    void SetVisibility(bool visible);
    void SetPartVisibility(Part part, bool visible) const;

    Effect m_SpawnMineEffect, m_SpawnMissleEffect1, m_SpawnMissleEffect2, m_defeatSmoke;
    std::vector<Effect> m_AttackImpactEffects;
    // Flashes per second, and seconds of flashing after a hit; both in real time.
    float m_flashFrequency = 8, m_flashTimePerHit = 0.5f;

    PooledList<Ref<Renderer>> m_renderers;
    Ref<Renderer> m_actualBossRenderer, m_bossVehicleRenderer;
    bool m_visible = false, m_currentlyVisible = true;
    float m_flashTimer = 0;
    Part m_flashPart = Part::All;

    DESCRIBE(BossVisualController, Component, m_SpawnMineEffect, m_SpawnMissleEffect1, m_SpawnMissleEffect2,
             m_defeatSmoke, m_AttackImpactEffects, m_flashFrequency, m_flashTimePerHit)
};
