/*
 * Offers to double the rings of the last run for a video, within the limits of RewardedVideoAd.
 * OnUpdate calls RefreshAdState, so the offer follows the banked rings while the button is shown.
 * Without banked rings there is nothing to double and no offer.
 */
#include "menus/store/videos/RingsDoublerButtonContent.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreReason.h"
#include "progress/wallets/RingStorage.h"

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

// The base class first books the use and disables the button. The event comes last, so that its
// listeners run after UpdateRingDoubler.
void RingsDoublerButtonContent::DoReward() {
    RewardedVideoAd::DoReward();
    RingStorage::UpdateRingDoubler(DoubleRingsWithRewardedVideoStoreID());
    EventDispatch::GenerateEvent("UpdateAdDoubleRings");
}
