#include "run/revive/Revives.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreUtils.h"
#include "services/tuning/RunTuning.h"

bool Revives::RunReviveAvailable() const {
    return !m_videoOffered || *m_videoOffered || ShouldFreeReviveShow() || CalculateReviveCost() > 0;
}

bool Revives::ShouldFreeReviveShow() const {
    return !m_freeUsed && PowerUpsInventory::GetPowerUpCount(PowerUpType::FreeRevive, Carousel::FrontCharacterID()) > 0;
}

int Revives::CalculateReviveCost() const { return RunTuning().Revive().GetReviveCostKorvex(m_priceIndex); }

bool Revives::VideoOffered() {
    if (!m_videoOffered) UpdateRunReviveAvailability();
    return *m_videoOffered;
}

void Revives::UpdateRunReviveAvailability() {
    m_videoOffered = VideoReviveAllowed() && RunTuning().Revive().EvaluateVideoReviveDisplayConditions();
}

bool Revives::VideoReviveAllowed() {
    const int limit = RunTuning().Revive().maxVideoRevivesPerRun;
    return limit < 0 || PlayerStats::GetStat(PlayerStats::StatNames::VideoRevives_Run) < limit;
}

bool Revives::IsVideoReviveAvailable() { return StoreUtils::IsVideoAdAvailable() && VideoReviveAllowed(); }

// Records a revive that was paid for by watching a video.
void Revives::UseVideo() {
    m_videoUsed = true;
    // A price of 0 stands for a revive that only a video can pay for. That revive is now used, so go on to the next
    // price.
    if (CalculateReviveCost() == 0) ++m_priceIndex;
}
