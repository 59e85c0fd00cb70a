#include "run/hud/rings/RingFlight.h"
#include "common/ui/widgets/AnimatedCounter.h"
#include "run/effects/RewardParticleSystem.h"

Routine FlyRings(int amount, Ref<Object> source, Ref<Object> icon, Ref<AnimatedCounter> counter) {
    constexpr auto kind = RewardParticleType::GoldRingBanking;
    constexpr float countUpSeconds = 0.3f;

    RewardParticleSystem::Instance()->SetParticleDestinationFromUIPosition(kind, icon->Position());
    RewardParticleSystem::Instance()->AnimateParticles(kind, amount, source->Position());
    co_await Until([] { return !RewardParticleSystem::AnimatingParticle(kind); });
    counter->UnpauseCounter(countUpSeconds);
}
