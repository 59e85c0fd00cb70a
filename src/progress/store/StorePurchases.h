#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/Enumerations.h"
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

// Carries out every purchase and every reward: takes the price, offers currency to a player who is short of it, gives
// the goods and has them announced. One purchase is pending at a time, from "OnStorePurchaseStarted" (entry) to
// "OnStorePurchaseCompleted" (entry, Result), whose entry may be none. One for the whole game; lives in the global
// scene.
class StorePurchases : public Component, public IConditionalLogger, public HasInstance<StorePurchases> {
public:
    ENUMERATION(Result, Fail, Success, Reward) // the last is paid by a video
    ENUMERATION(LowCurrencyResponse, Fail, PurchaseCurrencyAndItem)
    ENUMERATION(ShowDialog, Yes, No)
    using Reason = StoreReason;
    struct AnalyticsResourceType {
        static constexpr const char *Currency = "Currency", *Powerup = "Powerup", *Cards = "Cards";
    };

    // None if it is refused: the store is busy or blocked, or has no such entry. Otherwise the entry, bought or not.
    // Unless it needs a dialog or a video, the purchase ends before the call returns, with its last event.
    // `told` is what the tapped button said. The player pays that, or less if the price has fallen since.
    static StoreEntry* RequestPurchase(std::string_view id, LowCurrencyResponse response, std::string_view reason,
                                       const std::optional<StoreQuote>& told = {});
    static void RequestReward(std::string_view id, int quantity, RewardReason dialogReason, ShowDialog showDialog,
                              std::string_view reason, RewardDialogType dialogType = RewardDialogType::SimpleReward,
                              bool allowUnlockDialog = true);
    // Offers the packs that hold the amount which the player lacks for the entry. Doesn't buy the entry itself.
    static void BuyBestVirtualCurrencyBundle(StoreEntry* entry, int requiredAmount, std::string_view reason);
    // Takes the star rings that stand for so many gems. The answer comes once.
    static void RequestConvertedGemsPurchase(int gems, std::function<void(bool paid)> onEnd, std::string_view reason);

    static bool TakesRequests(); // it is neither busy nor blocked
    static bool IsPurchaseInProgress() { return s_instance && s_instance->m_pendingPurchase; }
    // What the latest video was for, until the next purchase starts.
    static StoreEntry* RewardedVideoPurchase() {
        return s_instance && s_instance->m_rewardedVideoPurchase ? s_instance->m_rewardedVideoPurchase->entry : nullptr;
    }
    static std::string PendingPurchaseReason() {
        return IsPurchaseInProgress() ? s_instance->m_pendingPurchase->reason : "";
    }
    static void BlockFuturePurchases(); // for a second

    static void OpenStoreItemURL(const StoreEntry& entry);
    // Packs that hold the currency which the player lacks. The dialog answers with "CompletePendingVirtualCurrency".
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

    // The ways to pay
    void StartPurchase(Purchase purchase, LowCurrencyResponse response);
    void PayWithCurrency(const Purchase& purchase, LowCurrencyResponse response);
    void PayWithConvertedGems(const Purchase& purchase);
    // Both are false if there is none to offer.
    bool OfferSmallestPack(PaymentMethod currency, int missing, std::string_view reason);
    bool OfferPacks(std::vector<StoreEntry*> packs, PaymentMethod currency, int missing, std::string_view reason);
    void PayWithLink(const Purchase& purchase);
    void PayWithVideo(const Purchase& purchase);
    void AwardRewardedVideo();
    void FailRewardedVideo();

    // The end of a purchase
    void Sell(const Purchase& purchase, Charge charge);
    void PurchaseComplete(Purchase purchase, Result result, std::string_view failure = "NULL");
    void ClearPending();

    // The goods
    void FinaliseStoreEntryPurchase(const Purchase& purchase, int quantity, Charge charge, bool allowUnlockDialog);
    void GiveForNothing(StoreEntry& entry, int quantity, std::string_view reason, bool allowUnlockDialog);
    void OweParts(const StoreEntry& bundle, std::string_view reason);
    Routine PayOwedPart(std::string id);
    void StoreOwedParts() const;

    void Event_ProvideContent(std::string_view storeID, std::string_view transactionID,
                              std::string_view verificationKey, int quantity, ProvideContentSource source,
                              RewardReason dialogReason, ShowDialog showDialog, std::string_view reason,
                              bool allowUnlockDialog);
    void Event_CompletePendingVirtualCurrency(const StoreEntry* pack, LowCurrencyResponse response, std::string reason);
    void Event_CancelPendingVirtualCurrency(std::string reason);
    void Event_CancelRequiredPurchase(std::string reason);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);

    Ref<SoundClip> m_purchaseCompleteAudio; // authored

    std::optional<Purchase> m_pendingPurchase, m_rewardedVideoPurchase;
    std::optional<Purchase> m_internalPurchase; // a pack of currency that is bought on the way
    std::function<void(bool)> m_convertedGemsPurchaseCallback;
    float m_blockedTimer = 0;
    // Parts of bundles that are paid for and not given yet. They are saved, so that none is lost with the program.
    std::vector<std::string> m_owedParts;

    DESCRIBE(StorePurchases, Component, m_purchaseCompleteAudio)
};
