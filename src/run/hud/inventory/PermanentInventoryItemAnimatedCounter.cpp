/*
 * Holds a currency counter at its old number while reward icons fly, then lets it count up to the
 * new balance. PrepareForRewardParticles freezes the number before the payout,
 * SpawnRewardParticles registers a callback and launches the icons, and TargetParticleCallback
 * releases the counter and announces the arrival. The subclasses supply the balance through
 * ProvideCount.
 */
#include "run/hud/inventory/PermanentInventoryItemAnimatedCounter.h"
#include "common/events/EventDispatch.h"
#include "common/ui/widgets/AnimatedCounter.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"

REGISTER_TYPE(PermanentInventoryItemAnimatedCounter);
REGISTER_TYPE(PermanentInventoryItemGoldRings);
REGISTER_TYPE(PermanentInventoryItemKorvex);
REGISTER_TYPE(PermanentInventoryItemGems);

using Counter = PermanentInventoryItemAnimatedCounter;

// The sum is formed in double, so two large balances can't overflow an integer addition before the
// conversion.
int PermanentInventoryItemGoldRings::ProvideCount() const {
    return TruncateToInt(double(RingStorage::TotalBankedRings()) + RingStorage::RunBankedRings());
}

int PermanentInventoryItemKorvex::ProvideCount() const { return RingStorage::TotalStarRings(); }

int PermanentInventoryItemGems::ProvideCount() const { return GemStorage::TotalCount(); }

void Counter::Initialise(InventoryType type) {
    PermanentInventoryItem::Initialise(type);
    m_animatedCounter->Initialise([this] { return ProvideCount(); });
    // A run cancelled while icons fly leaves the counter paused, because StopWaiting removes the
    // callback that would release it. This releases it for the new run.
    m_animatedCounter->UnpauseCounter(0);
    EventDispatch::RegisterInterest("RunCancelled", this, &Counter::StopWaiting);
}

// Shows the current balance, and keeps this number until the flying icons arrive.
void Counter::PrepareForRewardParticles() const {
    m_animatedCounter->UpdateCounter(/*forceUpdate=*/false);
    m_animatedCounter->PauseCounter();
}

bool Counter::SpawnRewardParticles(const Object& source, int amount) {
    const Ref<RewardParticleSystem> particles = RewardParticleSystem::Instance();
    if (!particles || m_rewardParticleType == RewardParticleType::Invalid || !m_particleTarget) return false;
    // Drops the callback of an earlier flight that hasn't arrived yet, before the same one is
    // added again.
    StopWaiting();
    particles->AddTargetParticleCallback(m_rewardParticleType, Bind<&Counter::TargetParticleCallback>(this));
    particles->SetParticleDestinationFromUIPosition(m_rewardParticleType, m_particleTarget->Position());
    particles->AnimateParticles(m_rewardParticleType, amount, source.Position());
    return true;
}

void Counter::StopWaiting() {
    if (RewardParticleSystem::NotNull())
        RewardParticleSystem::Instance()->RemoveTargetParticleCallback(
            m_rewardParticleType, Bind<&Counter::TargetParticleCallback>(this), /*failSilently=*/true);
}

// Called when the flying icons reach the counter. Sends an event even if the counter is hidden, because ring banking
// waits for this event.
void Counter::TargetParticleCallback(RewardParticleType particleType, float duration) {
    m_animatedCounter->UnpauseCounter(duration);
    StopWaiting();
    EventDispatch::GenerateEvent("PermanentInventoryParticleReachedTarget", m_inventoryType, particleType, duration);
}
