#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/OfferwallLocation.h"
#include "core/Engine.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/HasInstance.h"
#include "progress/rewards/RewardReason.h"
#include "progress/store/StoreQuote.h"
#include "progress/store/StoreReason.h"

class ActiveProperties;
struct StoreEntry;
namespace engine {
class SoundClip;
}

ENUMERATION(ProvideContentSource, ContentReward = 2)

// Carries out all purchases, one at a time, and gives store entries for free as rewards. Raises
// "OnStorePurchaseStarted" with the store entry, and "OnStorePurchaseCompleted" with the entry (or null) and the
// Result. Lives in the global scene.
class StorePurchases : public Component, public IConditionalLogger, public HasInstance<StorePurchases> {
public:
    ENUMERATION(Result, Fail, Success, Reward) // Reward: the player watched a video instead of paying
    ENUMERATION(LowCurrencyResponse, Fail, PurchaseCurrencyAndItem)
    ENUMERATION(ShowDialog, Yes, No)
    using Reason = StoreReason;
    struct AnalyticsResourceType {
        static constexpr const char *Currency = "Currency", *Powerup = "Powerup", *Cards = "Cards";
    };

    // Starts to buy a store entry. Returns null if the store can't take the request.
    static StoreEntry* RequestPurchase(std::string_view id, LowCurrencyResponse response, std::string_view reason);
    static void RequestReward(std::string_view id, int quantity, RewardReason dialogReason, ShowDialog showDialog,
                              std::string_view reason, RewardDialogType dialogType = RewardDialogType::SimpleReward,
                              bool allowUnlockDialog = true);
    // Offers packs of currency to a player who has too little to buy `entry`. `requiredAmount` is the amount that is
    // missing. Doesn't buy the entry itself.
    static void BuyBestVirtualCurrencyBundle(StoreEntry* entry, int requiredAmount, std::string_view reason);
    // Lets a player who has too few gems pay star rings for the missing gems. Calls `onEnd` once, when the payment has
    // succeeded or failed.
    static void RequestConvertedGemsPurchase(int gems, std::function<void(bool paid)> onEnd, std::string_view reason);

    static bool TakesRequests(); // false while the store is busy or blocked
    static bool IsPurchaseInProgress() { return s_instance && s_instance->m_pendingPurchase; }
    // The store entry for which the player last watched a video advert. Null if another purchase has started since
    // then.
    static StoreEntry* RewardedVideoPurchase() {
        return s_instance && s_instance->m_rewardedVideoPurchase ? s_instance->m_rewardedVideoPurchase->entry : nullptr;
    }
    static std::string PendingPurchaseReason() {
        return IsPurchaseInProgress() ? s_instance->m_pendingPurchase->reason : "";
    }
    static void BlockFuturePurchases(); // for one second

    // Called when the player has bought something on a card of the store. Not called for purchases on other pages, and
    // for currency that was only bought to pay for something else.
    static Listeners<const StoreEntry&>& OnSold();

    static void OpenStoreItemURL(const StoreEntry& entry);
    // Parameters of the RequirePurchaseDialog, which offers packs of currency to a player who has too little. The
    // dialog answers with the event "CompletePendingVirtualCurrency".
    struct PackOffer {
        std::vector<StoreEntry*> entries;
        PaymentMethod paymentMethod;
        int requiredCurrency;
        std::string reason;
        GameServerAPI::KorvexShortfallOfferwallLocation order;
    };
    static constexpr std::string_view RequirePurchaseDialog = "Require Purchase Dialog";
    static GameServerAPI::KorvexShortfallOfferwallLocation GetShortfallOfferwallLocation() {
        return GameServerAPI::KorvexShortfallOfferwallLocation::None;
    }
    static bool IsNoCharacterOrLocked(std::string_view storeID);

protected:
    void OnStart() override;

private:
    enum class Charge { Nothing, CardsOnly, Everything };
    struct Purchase {
        StoreEntry* entry;
        std::string reason;
        StoreQuote quote;
    };

    Routine StayBlocked();

    void StartPurchase(Purchase purchase, LowCurrencyResponse response);
    void PayWithCurrency(const Purchase& purchase, LowCurrencyResponse response);
    void PayWithConvertedGems(const Purchase& purchase);
    // Returns false if no pack holds the missing currency.
    bool OfferSmallestPack(PaymentMethod currency, int missing, std::string_view reason);
    // Shows a dialog that offers these packs. Returns false if `packs` is empty.
    bool OfferPacks(std::vector<StoreEntry*> packs, PaymentMethod currency, int missing, std::string_view reason);
    void PayWithLink(const Purchase& purchase);
    void PayWithVideo(const Purchase& purchase);
    void AwardRewardedVideo();
    void FailRewardedVideo();

    void Sell(const Purchase& purchase, Charge charge);
    void PurchaseComplete(Purchase purchase, Result result, std::string_view failure = "NULL");
    void ClearPending();

    void FinaliseStoreEntryPurchase(const Purchase& purchase, int quantity, Charge charge, bool allowUnlockDialog);
    void GiveForNothing(StoreEntry& entry, int quantity, std::string_view reason, bool allowUnlockDialog);
    void OweParts(const StoreEntry& bundle, std::string_view reason);
    Routine PayOwedParts();
    void StoreOwedParts() const;

    void Event_ProvideContent(std::string_view storeID, std::string_view transactionID,
                              std::string_view verificationKey, int quantity, ProvideContentSource source,
                              RewardReason dialogReason, ShowDialog showDialog, std::string_view reason,
                              bool allowUnlockDialog);
    void Event_CompletePendingVirtualCurrency(const StoreEntry* pack, LowCurrencyResponse response, std::string reason);
    void Event_CancelPendingVirtualCurrency(std::string reason);
    void Event_CancelRequiredPurchase(std::string reason);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    Ref<SoundClip> m_purchaseCompleteAudio;

    std::optional<Purchase> m_pendingPurchase, m_rewardedVideoPurchase;
    std::optional<Purchase> m_internalPurchase; // a pack of currency, bought to pay for m_pendingPurchase
    std::function<void(bool)> m_convertedGemsPurchaseCallback;
    float m_blockedTimer = 0;
    // Ids of store entries that the player has bought as part of a package, but not received yet. Kept in the save.
    std::vector<std::string> m_owedParts;

    DESCRIBE(StorePurchases, Component, m_purchaseCompleteAudio)
};
