#include "run/rings/Korvex.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreReason.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltRenderManager.h"
#include "run/rings/KorvexGenerator.h"

REGISTER_TYPE(Korvex);

void Korvex::Initialise() {
    SpawnedCollectibleObject::Initialise();
    SetMagnetismEnabled(true);
}

void Korvex::NotifyCollection() {
    if (!m_collider->Enabled()) return;
    m_collider->SetEnabled(false);
    KorvexGenerator::KorvexCollected();
    PlayerStats::IncreaseStat(PlayerStats::StatNames::StarRingsEarned_Total, 1);
    PlayerStats::IncreaseStat(PlayerStats::StatNames::StarRingsEarned_Run, 1);
    RingStorage::AwardStarRings(1, StoreReason::CollectedInRun);
    if (const Ref<ZoltRenderManager> looks = Zolt::RenderManager()) looks->PlayKorvexCollectedParticles();
    SpawnedCollectibleObject::NotifyCollection();
}
