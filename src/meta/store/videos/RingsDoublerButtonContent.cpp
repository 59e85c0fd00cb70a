#include "meta/store/videos/RingsDoublerButtonContent.h"
#include "common/events/EventDispatch.h"
#include "meta/characters/Carousel.h"
#include "meta/store/StoreContent.h"
#include "meta/store/StoreReason.h"
#include "meta/wallets/RingStorage.h"
#include "run/powerups/PowerUpsInventory.h"

REGISTER_TYPE(RingsDoublerButtonContent);

RingsDoublerButtonContent::RingsDoublerButtonContent()
    : RewardedVideoAd({.storeID = DoubleRingsWithRewardedVideo,
                       .saveKeys = {"TimeWindowStartVideoForDoubler", "NumUsesSinceTimeWindowStartVideoForDoubler"},
                       .adPosition = StoreReason::WatchedVideoAdToDoubleGoldRingsReward}) {}

std::string RingsDoublerButtonContent::DoubleRingsWithRewardedVideoStoreID() {
    return StoreContent::FormatIdentifier(DoubleRingsWithRewardedVideo);
}

void RingsDoublerButtonContent::OnEnable() {
    const bool doubled = PowerUpsInventory::GetPowerUpCount(PowerUpType::DoubleRing, Carousel::FrontCharacterID()) > 0;
    m_scoreMultiplier = doubled ? "2x" : "";
    RewardedVideoAd::OnEnable();
}

bool RingsDoublerButtonContent::RewardAvailable() const {
    return RingStorage::RunBankedRings() > 0 && RewardedVideoAd::RewardAvailable();
}

void RingsDoublerButtonContent::DoReward() {
    RewardedVideoAd::DoReward();
    RingStorage::UpdateRingDoubler(DoubleRingsWithRewardedVideoStoreID());
    EventDispatch::GenerateEvent("UpdateAdDoubleRings");
}
