#include "progress/store/StorePurchases.h"
#include "common/audio/Audio.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/IndependantTimeDelta.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Device.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/rewards/RewardAnnouncement.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreGoods.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StoreUtils.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/GemStorage.h"
#include "services/adverts/AdvertHarnessOverlay.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/platform/identity/AppUrl.h"
#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(StorePurchases);

namespace {

const LogCategory<StorePurchases> logCategory;

using Notice = DialogContent_GeneralInfo::Type;

constexpr std::string_view owedPartsProperty = "Owed Bundle Parts";
constexpr float secondsBeforeParts = 0.2f, blockSeconds = 1;

struct Shortfall {
    PaymentMethod currency;
    std::string_view failure;
    Notice notice;
};
constexpr Shortfall shortfalls[] = {
    {PaymentMethod::Rings, "Not enough gold rings", Notice::NotEnoughRings},
    {PaymentMethod::StarRings, "Not enough star rings", Notice::NotEnoughKorvex},
    {PaymentMethod::Gems, "Not enough gems", Notice::NotEnoughGems},
};

const Shortfall* ShortfallOf(PaymentMethod currency) {
    const auto row = std::ranges::find(shortfalls, currency, &Shortfall::currency);
    return row == std::end(shortfalls) ? nullptr : row;
}

// The packs that hold the amount and that the player's star rings can pay, the smallest first. Missing gems are
// converted instead.
std::vector<const StoreEntry*> GetBestAvailableVirtualCurrencyBundle(PaymentMethod currency, int amount) {
    if (currency != PaymentMethod::Rings && currency != PaymentMethod::StarRings) return {};
    const auto content = [currency](const StoreEntry* pack) {
        return currency == PaymentMethod::Rings ? pack->m_awards.m_playerRings : pack->m_awards.m_playerStars;
    };
    std::vector<const StoreEntry*> packs;
    for (const StoreEntry* pack : StoreContent::StockList()) {
        if (pack->m_type != StoreEntryType::Currency || pack->m_payment != PaymentMethod::StarRings) continue;
        if (pack->IsHidden() || !StoreContent::IsAvailableOnPlatform(pack) || content(pack) < std::max(amount, 1))
            continue;
        if (StoreUtils::GetItemCost(*pack) <= StoreUtils::Balance(PaymentMethod::StarRings)) packs.push_back(pack);
    }
    std::ranges::stable_sort(packs, {}, content);
    return packs;
}

StoreEntry* FindByNameOrProduct(std::string_view id) {
    if (StoreEntry* named = StoreContent::GetStoreEntry(id)) return named;
    const std::string product = StoreContent::FormatIdentifier(id);
    for (StoreEntry* entry : StoreContent::StockList()) {
        if (!StoreContent::IsAvailableOnPlatform(entry) || !StoreUtils::IsOsStoreIdValid(*entry)) continue;
        for (const auto which : {StoreUtils::EntryType::Base, StoreUtils::EntryType::Player})
            if (StoreUtils::GetOsStoreId(*entry, which) == product) return entry;
    }
    return nullptr;
}

bool IsBoughtAlready(StoreEntry& entry) {
    const auto rulesItOut = [](const StoreEntry::MetaItem& part) {
        return part.m_forceHideParentIfPurchased &&
               StoreContent::OneShot_IsPurchased(StoreContent::GetStoreEntry(part.m_id));
    };
    return std::ranges::any_of(entry.m_metaItems, rulesItOut) || StoreContent::OneShot_IsPurchased(&entry);
}

bool WouldGiveNothing(const StoreEntry& entry) {
    if (entry.m_type == StoreEntryType::Upgrade) return StoreUtils::IsAtMaximumLevel(entry);
    return entry.m_type == StoreEntryType::Character && !StorePurchases::IsNoCharacterOrLocked(entry.m_identifier);
}

bool IsPaidByVideo(const StoreEntry& entry) {
    return entry.m_externalPlugIn == ObjectMonitor::PlugIns::Videos ||
           (entry.m_type == StoreEntryType::Upgrade && entry.Has(StoreEntry::State::RewardedAd));
}

// The others have a page or a dialog of their own.
bool IsAnnouncedAsReward(const StoreEntry& entry) {
    using enum StoreEntryType;
    return entry.m_type != Upgrade && entry.m_type != Character && entry.m_type != CharacterCards;
}

}

void StorePurchases::OnStart() {
    s_storePurchase = this;
    EventDispatch::RegisterInterest("ProvideContent", this, &StorePurchases::Event_ProvideContent);
    EventDispatch::RegisterInterest("CompletePendingVirtualCurrency", this,
                                    &StorePurchases::Event_CompletePendingVirtualCurrency);
    EventDispatch::RegisterInterest("CancelPendingVirtualCurrency", this,
                                    &StorePurchases::Event_CancelPendingVirtualCurrency);
    EventDispatch::RegisterInterest("CancelRequiredPurchase", this, &StorePurchases::Event_CancelRequiredPurchase);
    LoadEvent::RegisterInterest(this, &StorePurchases::Event_OnGameDataLoaded);
}

// Requests

bool StorePurchases::TakesRequests() {
    return s_storePurchase && !StoreUtils::IsStoreBusy() && s_storePurchase->m_blockedTimer <= 0;
}

StoreEntry* StorePurchases::RequestPurchase(std::string_view id, LowCurrencyResponse response,
                                            std::string_view reason) {
    StoreEntry* entry = StoreContent::GetStoreEntry(id);
    if (!TakesRequests() || !entry || entry->Has(StoreEntry::State::Downloading)) return nullptr;
    if (IsBoughtAlready(*entry)) EventDispatch::GenerateEvent("OnStoreUpdateFinished");
    else s_storePurchase->StartPurchase(*entry, response, std::string(reason));
    return entry;
}

void StorePurchases::RequestReward(std::string_view id, int quantity, RewardReason dialogReason, ShowDialog showDialog,
                                   std::string_view reason, RewardDialogType dialogType, bool allowUnlockDialog) {
    StoreEntry* entry = quantity > 0 ? FindByNameOrProduct(id) : nullptr;
    if (!entry) return;
    if (entry->m_type == StoreEntryType::Event) return EventDispatch::GenerateEvent("OnEventAwarded", entry);

    PropertyStore::SaveDelayed();
    if (!IsNoCharacterOrLocked(entry->m_identifier)) return;
    s_storePurchase->FinaliseStoreEntryPurchase(*entry, quantity, Charge::Nothing, reason, allowUnlockDialog);
    if (showDialog == ShowDialog::Yes && IsAnnouncedAsReward(*entry))
        RewardAnnouncement::Display(dialogReason, *entry, quantity, dialogType, reason);

    const std::string character(CharacterContentManager::GetCharacterIDFromStoreID(entry->m_identifier));
    if (!IsBlank(character) && !TutorialProgress::IsTrackTutorialEnabled()) Carousel::SetFrontCharacterID(character);
    EventDispatch::GenerateEvent("OnPlayerRewarded", entry);
}

void StorePurchases::Event_ProvideContent(std::string_view storeID, std::string_view, std::string_view, int quantity,
                                          ProvideContentSource source, RewardReason dialogReason, ShowDialog showDialog,
                                          std::string_view reason, bool allowUnlockDialog) {
    if (source != ProvideContentSource::ContentReward) return;
    RequestReward(storeID, quantity, dialogReason, showDialog, reason, RewardDialogType::SimpleReward,
                  allowUnlockDialog);
}

void StorePurchases::BuyBestVirtualCurrencyBundle(StoreEntry* entry, int requiredAmount, std::string_view reason) {
    if (!entry || IsPurchaseInProgress()) return;
    const PaymentMethod currency = StoreUtils::GetItemPaymentMethod(*entry);
    if (s_storePurchase->OfferPacks(GetBestAvailableVirtualCurrencyBundle(currency, requiredAmount), currency,
                                    requiredAmount, reason))
        return;
    s_storePurchase->PurchaseComplete(*entry, Result::Fail, std::string(reason));
    if (const Shortfall* shortfall = ShortfallOf(currency)) DialogContent_GeneralInfo::Display(shortfall->notice);
}

void StorePurchases::RequestConvertedGemsPurchase(int gems, std::function<void(bool)> onEnd, std::string_view reason) {
    if (StoreContent::IsNull())
        QVOutput::LogError("StorePurchases - RequestConvertedGemsPurchase - StoreContent is not instantiated yet!");
    if (!TakesRequests()) return onEnd(false);

    StoreEntry& conversion = StoreContent::PriceConversion(gems);
    s_storePurchase->m_convertedGemsPurchaseCallback = std::move(onEnd);
    s_storePurchase->StartPurchase(conversion, LowCurrencyResponse::PurchaseCurrencyAndItem, std::string(reason));
}

void StorePurchases::BlockFuturePurchases() {
    const bool wasBlocked = s_storePurchase->m_blockedTimer > 0;
    s_storePurchase->m_blockedTimer = blockSeconds;
    if (!wasBlocked) s_storePurchase->StartRoutine(s_storePurchase->StayBlocked());
}

Routine StorePurchases::StayBlocked() {
    for (; m_blockedTimer > 0; m_blockedTimer -= IndependantTimeDelta::Delta()) co_await NextFrame();
}

void StorePurchases::OpenStoreItemURL(const StoreEntry& entry) {
    if (!entry.m_appLink.empty() && AppUrl::Open(entry.m_appLink)) return;
    if (const auto opened = Device::OpenAddress(entry.m_webLink); !opened) QVOutput::LogError("{}", opened.error());
}

bool StorePurchases::IsNoCharacterOrLocked(std::string_view storeID) {
    const std::string character(CharacterContentManager::GetCharacterIDFromStoreID(storeID));
    return IsBlank(character) || !CharacterState::CharacterUnlocked(character);
}

// The ways to pay

void StorePurchases::StartPurchase(StoreEntry& entry, LowCurrencyResponse response, std::string reason) {
    m_pendingPurchase = &entry;
    m_pendingReason = reason;
    m_internalPurchase = m_rewardedVideoPurchase = nullptr;
    EventDispatch::GenerateEventGuarded("OnStorePurchaseStarted", entry);

    if (WouldGiveNothing(entry)) return PurchaseComplete(entry, Result::Fail, reason);
    if (!StoreUtils::HasCardsFor(entry)) {
        PurchaseComplete(entry, Result::Fail, reason, "Not enough character cards");
        DialogContent_GeneralInfo::Display(Notice::FailedPurchase);
        return;
    }
    const PaymentMethod payment = StoreUtils::GetItemPaymentMethod(entry);
    if (StoreContent::IsVirtualCurrency(payment)) PayWithCurrency(entry, response, reason);
    else if (payment == PaymentMethod::CharacterCards) Sell(entry, Charge::CardsOnly, reason);
    else if (payment == PaymentMethod::Free) Sell(entry, Charge::Nothing, reason);
    else if (payment == PaymentMethod::Web) PayWithLink(entry, reason);
    else if (payment == PaymentMethod::External && IsPaidByVideo(entry)) PayWithVideo(entry, reason);
    else PurchaseComplete(entry, Result::Fail, reason);
}

void StorePurchases::PayWithCurrency(StoreEntry& entry, LowCurrencyResponse response, const std::string& reason) {
    const PaymentMethod currency = StoreUtils::GetItemPaymentMethod(entry);
    const int price = StoreUtils::GetItemCost(entry), balance = StoreUtils::Balance(currency);
    if (balance >= price) {
        if (currency != PaymentMethod::Gems) AppsFlyerAnalyticsCollector::AfSpentCreditsEvent(entry, currency);
        return Sell(entry, Charge::Everything, reason);
    }

    if (response == LowCurrencyResponse::Fail) ClearPending();
    else if (currency == PaymentMethod::Gems) return PayWithConvertedGems(entry, reason);
    else if (OfferSmallestPack(currency, price - balance, reason)) return;

    const Shortfall& shortfall = *ShortfallOf(currency);
    PurchaseComplete(entry, Result::Fail, reason, shortfall.failure);
    DialogContent_GeneralInfo::Display(shortfall.notice);
}

// The conversion is a purchase itself, so this one stands aside until the wallet has answered.
void StorePurchases::PayWithConvertedGems(StoreEntry& entry, const std::string& reason) {
    ClearPending();
    GemStorage::SpendGems(
        StoreUtils::GetItemCost(entry), reason, entry.m_identifier, [self = Ref(this), &entry, reason](bool paid) {
            self->m_pendingPurchase = &entry;
            if (paid) self->Sell(entry, Charge::CardsOnly, reason);
            else self->PurchaseComplete(entry, Result::Fail, reason, ShortfallOf(PaymentMethod::Gems)->failure);
        });
}

bool StorePurchases::OfferSmallestPack(PaymentMethod currency, int missing, std::string_view reason) {
    for (const StoreEntry* pack : GetBestAvailableVirtualCurrencyBundle(currency, missing))
        if (StoreUtils::IsOsStoreIdValid(*pack)) return OfferPacks({pack}, currency, missing, reason);
    return false;
}

bool StorePurchases::OfferPacks(std::vector<const StoreEntry*> packs, PaymentMethod currency, int missing,
                                std::string_view reason) {
    if (packs.empty()) return false;
    m_internalPurchase = packs.front();
    if (DialogStack::NotNull())
        DialogStack::ShowDialog(RequirePurchaseDialog, PackOffer{std::move(packs), currency, missing,
                                                                 std::string(reason), GetShortfallOfferwallLocation()});
    return true;
}

void StorePurchases::Event_CompletePendingVirtualCurrency(const StoreEntry* pack, LowCurrencyResponse response,
                                                          std::string reason) {
    StoreEntry* chosen = pack ? StoreContent::GetStoreEntry(pack->m_identifier) : nullptr;
    if (!m_internalPurchase || !chosen || !StoreContent::IsVirtualCurrency(chosen->m_payment)) return;
    m_internalPurchase = chosen;
    PayWithCurrency(*chosen, response, reason);
}

void StorePurchases::Event_CancelPendingVirtualCurrency(std::string reason) {
    if (m_pendingPurchase) PurchaseComplete(*m_pendingPurchase, Result::Fail, reason, "cancel use virtualCurrency");
}

void StorePurchases::Event_CancelRequiredPurchase(std::string reason) {
    const StoreEntry* cancelled = m_internalPurchase ? m_internalPurchase : m_pendingPurchase;
    if (!cancelled) return QVOutput::LogError("StorePurchases - There is no purchase to cancel.");
    DialogContent_GeneralInfo::Display(Notice::FailedPurchase);
    PurchaseComplete(*cancelled, Result::Fail, reason, "ErrorPaymentCancelled");
}

void StorePurchases::PayWithLink(StoreEntry& entry, const std::string& reason) {
    const Price price(entry);
    FinaliseStoreEntryPurchase(entry, 0, Charge::Nothing, reason, /*allowUnlockDialog=*/true);
    PurchaseComplete(entry, Result::Success, reason, /*failure=*/{}, price);
    RequestReward(StoreContent::DefaultRingOffer, entry.m_awards.m_playerRings, entry.m_rewardReason, ShowDialog::Yes,
                  reason);
    BlockFuturePurchases();
    OpenStoreItemURL(entry);
}

void StorePurchases::PayWithVideo(StoreEntry& entry, const std::string& reason) {
    m_rewardedVideoPurchase = &entry;
    if (!QVAdvertisement::Instance().IsRewardedVideoAvailable()) {
        PurchaseComplete(entry, Result::Fail, reason);
        DialogContent_GeneralInfo::Display(Notice::VideoAdsNotAvailable);
        return;
    }
    BlockFuturePurchases();
    AdvertHarnessOverlay::ActivateRewardedVideo(Bind<&StorePurchases::AwardRewardedVideo>(this),
                                                Bind<&StorePurchases::FailRewardedVideo>(this));
}

void StorePurchases::AwardRewardedVideo() {
    const StoreEntry& entry = *m_rewardedVideoPurchase;
    const std::string reason = m_pendingReason;
    ProcessManager::GetSystem<BannerVisibilityManager>()->SkipNextBannerShow();
    StoreGoods::TakeCards(entry);
    EventDispatch::GenerateEventGuarded("ProvideContent", entry.m_identifier, "", "NOT SET", 1,
                                        ProvideContentSource::ContentReward, RewardReason::None, ShowDialog::Yes,
                                        reason, /*allowUnlockDialog=*/true);
    StorePopulator::ConsumeRewardedVideoUpgrade(entry);
    PurchaseComplete(entry, Result::Reward, reason);
    RewardedVideoStatus::NotifyVideoWatched();
}

void StorePurchases::FailRewardedVideo() { PurchaseComplete(*m_rewardedVideoPurchase, Result::Fail, m_pendingReason); }

// The end of a purchase

StorePurchases::Price::Price(const StoreEntry& entry)
    : currency(NameOf(StoreUtils::GetItemPaymentMethod(entry))), amount(StoreUtils::GetItemCost(entry)) {}

void StorePurchases::Sell(StoreEntry& entry, Charge charge, const std::string& reason) {
    const Price price(entry);
    FinaliseStoreEntryPurchase(entry, 1, charge, reason, /*allowUnlockDialog=*/true);
    PurchaseComplete(entry, Result::Success, reason, /*failure=*/{}, price);
}

void StorePurchases::PurchaseComplete(const StoreEntry& entry, Result result, std::string reason,
                                      std::string_view failure, std::optional<Price> paid) {
    const bool onTheWay = m_internalPurchase, wasPack = &entry == m_internalPurchase;
    const Price price = paid ? *paid : Price(entry);
    StoreEntry* const pending = m_pendingPurchase;
    ConditionalLog("{}: {}, for {}", entry.m_identifier, NameOf(result), reason);

    if (result == Result::Fail)
        GameAnalyticsCollector::PurchaseFailedEvent(entry.m_identifier, entry.TypeName(), price.currency,
                                                    StoreUtils::GetItemCost(entry), failure, onTheWay);
    else PropertyStore::SaveDelayed();
    if (result == Result::Success) {
        // With the pack in his wallet he buys what he came for, and that purchase ends in this one's place.
        const bool goesOn = wasPack && pending;
        if (goesOn) StartPurchase(*pending, LowCurrencyResponse::Fail, reason);
        if (!wasPack) Audio::PlayClip(m_purchaseCompleteAudio, /*loop=*/false);
        GameAnalyticsCollector::PurchaseCompleteEvent(entry.m_identifier, entry.TypeName(), price.currency,
                                                      price.amount, onTheWay);
        if (goesOn) return;
    }

    // Taken out first and called last, for it may start the next purchase.
    const std::function<void(bool)> onConverted = std::exchange(m_convertedGemsPurchaseCallback, {});
    ClearPending();
    EventDispatch::GenerateEventGuarded("OnStorePurchaseCompleted", pending, result);
    if (onConverted) onConverted(result == Result::Success);
}

void StorePurchases::ClearPending() {
    m_pendingPurchase = nullptr;
    m_internalPurchase = nullptr;
    m_pendingReason.clear();
}

// The goods

void StorePurchases::FinaliseStoreEntryPurchase(StoreEntry& entry, int quantity, Charge charge, std::string_view reason,
                                                bool allowUnlockDialog) {
    const StoreGoods::Receipt receipt{.reason = reason,
                                      .currency = NameOf(StoreUtils::GetItemPaymentMethod(entry)),
                                      .price = StoreUtils::GetItemCost(entry),
                                      .cardsSpent = charge == Charge::Nothing ? 0 : StoreUtils::GetCardCost(entry)};
    if (charge == Charge::Everything) StoreGoods::TakeCurrency(entry, reason);
    if (charge != Charge::Nothing) StoreGoods::TakeCards(entry);
    if (entry.IsOneShot()) StoreContent::OneShot_MarkPurchased(entry);
    StoreGoods::Give(entry, quantity, receipt, allowUnlockDialog);
    if (!entry.m_metaItems.empty()) OweParts(entry, reason);
    EventDispatch::GenerateEvent("OnFinaliseStoreEntryPurchaseFinished");
}

void StorePurchases::OweParts(const StoreEntry& bundle, std::string_view reason) {
    GameAnalyticsCollector::BundleReceivedEvent(bundle.m_identifier, reason);
    for (const StoreEntry* part : StoreUtils::BuildBundleChildItemList(bundle)) {
        m_owedParts.push_back(part->m_identifier);
        StartRoutine(PayOwedPart(part->m_identifier));
    }
    StoreOwedParts();
}

Routine StorePurchases::PayOwedPart(std::string id) {
    if (!StoreContent::StoreInitialised()) co_await Until(&StoreContent::StoreInitialised);
    co_await Seconds(secondsBeforeParts);
    const auto owed = std::ranges::find(m_owedParts, id);
    if (owed == m_owedParts.end()) co_return; // another save has been loaded since
    m_owedParts.erase(owed);
    StoreOwedParts();
    if (StoreEntry* part = StoreContent::GetStoreEntry(id))
        FinaliseStoreEntryPurchase(*part, 1, Charge::Nothing, Reason::MetaItem, /*allowUnlockDialog=*/true);
}

void StorePurchases::StoreOwedParts() const {
    if (m_owedParts.empty()) PropertyStore::Remove(owedPartsProperty);
    else PropertyStore::Store(owedPartsProperty, fmt::to_string(fmt::join(m_owedParts, ",")));
    PropertyStore::SaveDelayed();
}

void StorePurchases::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_owedParts = Split(properties.GetString(owedPartsProperty), ',', EmptyParts::Drop);
    for (const std::string& id : m_owedParts) StartRoutine(PayOwedPart(id));
}
