#include "run/powerups/Revives.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreUtils.h"
#include "services/tuning/RunTuning.h"

bool Revives::AnyOffered() const { return !m_videoOffered || *m_videoOffered || FreeOffered() || Price() > 0; }

bool Revives::FreeOffered() const {
    return !m_freeUsed && PowerUpsInventory::GetPowerUpCount(PowerUpType::FreeRevive, Carousel::FrontCharacterID()) > 0;
}

int Revives::Price() const { return RunTuning().Revive().GetReviveCostKorvex(m_priceIndex); }

bool Revives::VideoOffered() {
    if (!m_videoOffered) DecideOnVideo();
    return *m_videoOffered;
}

void Revives::DecideOnVideo() {
    m_videoOffered = IsVideoBelowLimit() && RunTuning().Revive().EvaluateVideoReviveDisplayConditions();
}

bool Revives::IsVideoBelowLimit() {
    const int limit = RunTuning().Revive().maxVideoRevivesPerRun;
    return limit < 0 || PlayerStats::GetStat(PlayerStats::StatNames::VideoRevives_Run) < limit;
}

bool Revives::CanPlayVideo() { return StoreUtils::IsVideoAdAvailable() && IsVideoBelowLimit(); }

// A price of 0 in the list is a turn that only a video can pay.
void Revives::UseVideo() {
    m_videoUsed = true;
    if (Price() == 0) ++m_priceIndex;
}
