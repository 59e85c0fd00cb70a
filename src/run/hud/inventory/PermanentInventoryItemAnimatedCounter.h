#pragma once
#include "progress/rewards/RewardParticleSystem.h"
#include "run/hud/inventory/PermanentInventoryItem.h"

class AnimatedCounter;

// A counter of a currency. It can wait for flying icons and count up when they arrive. It then sends
// "PermanentInventoryParticleReachedTarget".
class PermanentInventoryItemAnimatedCounter : public PermanentInventoryItem {
public:
    void Initialise(InventoryType type) override;
    void PrepareForRewardParticles() const;
    // Lets icons fly from `source` to this counter. Returns false if no icons can fly.
    bool SpawnRewardParticles(const Object& source, int amount);

protected:
    virtual int ProvideCount() const = 0;

private:
    void StopWaiting();
    void TargetParticleCallback(RewardParticleType particleType, float duration);

    RewardParticleType m_rewardParticleType = RewardParticleType::Invalid;
    Ref<AnimatedCounter> m_animatedCounter;
    Ref<Object> m_particleTarget;

    DESCRIBE(PermanentInventoryItemAnimatedCounter, PermanentInventoryItem, m_rewardParticleType, m_animatedCounter,
             m_particleTarget)
};

// The counter of the player's banked rings: those from earlier runs, and those already banked in the current run.
class PermanentInventoryItemGoldRings : public PermanentInventoryItemAnimatedCounter {
protected:
    int ProvideCount() const override;

    DESCRIBE(PermanentInventoryItemGoldRings, PermanentInventoryItemAnimatedCounter)
};

class PermanentInventoryItemKorvex : public PermanentInventoryItemAnimatedCounter {
protected:
    int ProvideCount() const override;

    DESCRIBE(PermanentInventoryItemKorvex, PermanentInventoryItemAnimatedCounter)
};

class PermanentInventoryItemGems : public PermanentInventoryItemAnimatedCounter {
protected:
    int ProvideCount() const override;

    DESCRIBE(PermanentInventoryItemGems, PermanentInventoryItemAnimatedCounter)
};
