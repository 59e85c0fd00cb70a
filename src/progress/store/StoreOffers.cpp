#include "progress/store/StoreOffers.h"
#include "progress/characters/Carousel.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePromoManager.h"
#include "progress/store/StoreUtils.h"

namespace {

using State = StoreEntry::State;

constexpr int upgradeVideosAllowed = 2; // most upgrades in the list that can be paid for by watching a video advert

bool BelongsTo(StoreGroup section, const StoreEntry& entry) {
    if (entry.m_group != section) return false;
    if (section == StoreGroup::Upgrades) return entry.m_character == Carousel::FrontCharacterID();
    return section != StoreGroup::Characters || entry.m_payment != PaymentMethod::Unpurchasable;
}

bool IsListed(const StoreEntry& entry) {
    const bool hidden = entry.m_identifier == StorePromoManager::STORE_PROMO_BUNDLE_ID
                            ? !StorePromoManager::IsActive(StorePromoManager::StorePromotionRoots::Starter_pack)
                            : entry.IsHidden();
    if (hidden || entry.m_payment == PaymentMethod::EventLinked) return false;
    if (entry.Has(State::Purchased) && !entry.Has(State::ShowIfPurchased)) return false;
    return !AgeRestriction::IsRestricted(entry.m_ageGateFeature);
}

}

std::vector<StoreEntry*> StoreOffers::GetStoreSubList(StoreGroup section) {
    std::vector<StoreEntry*> offers;
    int videosLeft = StoreUtils::IsVideoAdAvailable() ? upgradeVideosAllowed : 0;
    for (StoreEntry* entry : StoreContent::StockList()) {
        if (!BelongsTo(section, *entry)) continue;
        if (entry->m_type == StoreEntryType::Upgrade) {
            const bool forVideo = videosLeft > 0 && StoreUtils::GetAllowedVideoRewardForUpgrade(entry);
            entry->Set(State::RewardedAd, forVideo);
            videosLeft -= forVideo;
        }
        StoreContent::ValidateEntry(*entry);
        if (IsListed(*entry)) offers.push_back(entry);
    }
    return offers;
}
