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
constexpr std::size_t mostOwedParts = 100; // a save with more of them is damaged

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

// Returns the packs with at least `amount` that the player can pay for with star rings, smallest first.
std::vector<StoreEntry*> GetBestAvailableVirtualCurrencyBundle(PaymentMethod currency, int amount) {
    if (currency == PaymentMethod::Gems)
        QVOutput::LogWarning("StorePurchases - GetBestAvailableVirtualCurrencyBundle - Assignment of "
                             "currencyValueThisAwards - Payment {} not handled!",
                             NameOf(currency));
    // Return no packs for gems: the player can buy exactly the missing number.
    if (currency != PaymentMethod::Rings && currency != PaymentMethod::StarRings) return {};
    const auto content = [currency](const StoreEntry* pack) {
        return currency == PaymentMethod::Rings ? pack->m_awards.m_playerRings : pack->m_awards.m_playerStars;
    };
    std::vector<StoreEntry*> packs;
    for (StoreEntry* pack : StoreContent::StockList()) {
        if (pack->m_type != StoreEntryType::Currency || pack->m_payment != PaymentMethod::StarRings) continue;
        if (pack->IsHidden() || !StoreContent::IsAvailableOnPlatform(pack) || content(pack) < std::max(amount, 1))
            continue;
        if (StoreUtils::Shortfall(StoreUtils::Quote(*pack)) == 0) packs.push_back(pack);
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

// False for upgrades, characters and cards: they have their own pages or dialogs.
bool IsAnnouncedAsReward(const StoreEntry& entry) {
    using enum StoreEntryType;
    return entry.m_type != Upgrade && entry.m_type != Character && entry.m_type != CharacterCards;
}

}

void StorePurchases::OnStart() {
    s_instance = this;
    EventDispatch::RegisterInterest("ProvideContent", this, &StorePurchases::Event_ProvideContent);
    EventDispatch::RegisterInterest("CompletePendingVirtualCurrency", this,
                                    &StorePurchases::Event_CompletePendingVirtualCurrency);
    EventDispatch::RegisterInterest("CancelPendingVirtualCurrency", this,
                                    &StorePurchases::Event_CancelPendingVirtualCurrency);
    EventDispatch::RegisterInterest("CancelRequiredPurchase", this, &StorePurchases::Event_CancelRequiredPurchase);
    LoadEvent::RegisterInterest(this, &StorePurchases::Event_OnGameDataLoaded);
}

bool StorePurchases::TakesRequests() {
    return s_instance && !StoreUtils::IsStoreBusy() && s_instance->m_blockedTimer <= 0;
}

StoreEntry* StorePurchases::RequestPurchase(std::string_view id, LowCurrencyResponse response,
                                            std::string_view reason) {
    StoreEntry* entry = StoreContent::GetStoreEntry(id);
    if (!TakesRequests() || !entry || entry->Has(StoreEntry::State::Downloading)) return nullptr;
    if (IsBoughtAlready(*entry)) EventDispatch::GenerateEvent("OnStoreUpdateFinished");
    else s_instance->StartPurchase({entry, std::string(reason), StoreUtils::Quote(*entry)}, response);
    return entry;
}

void StorePurchases::RequestReward(std::string_view id, int quantity, RewardReason dialogReason, ShowDialog showDialog,
                                   std::string_view reason, RewardDialogType dialogType, bool allowUnlockDialog) {
    StoreEntry* entry = quantity > 0 ? FindByNameOrProduct(id) : nullptr;
    if (!entry) return;
    if (entry->m_type == StoreEntryType::Event) return EventDispatch::GenerateEvent("OnEventAwarded", entry);

    PropertyStore::SaveDelayed();
    if (!IsNoCharacterOrLocked(entry->m_identifier)) return;
    s_instance->GiveForNothing(*entry, quantity, reason, allowUnlockDialog);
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
    const StoreQuote quote = StoreUtils::Quote(*entry);
    const PaymentMethod currency = quote.payment;
    if (s_instance->OfferPacks(GetBestAvailableVirtualCurrencyBundle(currency, requiredAmount), currency,
                               requiredAmount, reason))
        return;
    s_instance->PurchaseComplete({entry, std::string(reason), quote}, Result::Fail);
    if (const Shortfall* shortfall = ShortfallOf(currency)) DialogContent_GeneralInfo::Display(shortfall->notice);
}

void StorePurchases::RequestConvertedGemsPurchase(int gems, std::function<void(bool)> onEnd, std::string_view reason) {
    if (StoreContent::IsNull())
        QVOutput::LogError("StorePurchases - RequestConvertedGemsPurchase - StoreContent is not instantiated yet!");
    if (!TakesRequests()) return onEnd(false);

    StoreEntry& conversion = StoreContent::PriceConversion(gems);
    s_instance->m_convertedGemsPurchaseCallback = std::move(onEnd);
    s_instance->StartPurchase({&conversion, std::string(reason), StoreUtils::Quote(conversion)},
                              LowCurrencyResponse::PurchaseCurrencyAndItem);
}

void StorePurchases::BlockFuturePurchases() {
    const bool wasBlocked = s_instance->m_blockedTimer > 0;
    s_instance->m_blockedTimer = blockSeconds;
    if (!wasBlocked) s_instance->StartRoutine(s_instance->StayBlocked());
}

Routine StorePurchases::StayBlocked() {
    for (; m_blockedTimer > 0; m_blockedTimer -= IndependantTimeDelta::Delta()) co_await NextFrame();
}

Listeners<const StoreEntry&>& StorePurchases::OnSold() { return Shared<Listeners<const StoreEntry&>>(); }

void StorePurchases::OpenStoreItemURL(const StoreEntry& entry) {
    if (!entry.m_appLink.empty() && AppUrl::Open(entry.m_appLink)) return;
    if (const auto opened = Device::OpenAddress(entry.m_webLink); !opened) QVOutput::LogError("{}", opened.error());
}

bool StorePurchases::IsNoCharacterOrLocked(std::string_view storeID) {
    const std::string character(CharacterContentManager::GetCharacterIDFromStoreID(storeID));
    return IsBlank(character) || !CharacterState::CharacterUnlocked(character);
}

void StorePurchases::StartPurchase(Purchase purchase, LowCurrencyResponse response) {
    m_pendingPurchase = purchase;
    m_internalPurchase.reset();
    m_rewardedVideoPurchase.reset();
    EventDispatch::GenerateEventGuarded("OnStorePurchaseStarted", *purchase.entry);

    if (WouldGiveNothing(*purchase.entry)) return PurchaseComplete(purchase, Result::Fail);
    if (!StoreUtils::HasCardsFor(purchase.quote)) {
        PurchaseComplete(purchase, Result::Fail, "Not enough character cards");
        DialogContent_GeneralInfo::Display(Notice::FailedPurchase);
        return;
    }
    const PaymentMethod payment = purchase.quote.payment;
    if (StoreContent::IsVirtualCurrency(payment)) PayWithCurrency(purchase, response);
    else if (payment == PaymentMethod::CharacterCards) Sell(purchase, Charge::CardsOnly);
    else if (payment == PaymentMethod::Free) Sell(purchase, Charge::Nothing);
    else if (payment == PaymentMethod::Web) PayWithLink(purchase);
    else if (payment == PaymentMethod::External && IsPaidByVideo(*purchase.entry)) PayWithVideo(purchase);
    else PurchaseComplete(purchase, Result::Fail);
}

void StorePurchases::PayWithCurrency(const Purchase& purchase, LowCurrencyResponse response) {
    const PaymentMethod currency = purchase.quote.payment;
    const int missing = StoreUtils::Shortfall(purchase.quote);
    if (missing == 0) {
        if (currency != PaymentMethod::Gems)
            AppsFlyerAnalyticsCollector::AfSpentCreditsEvent(*purchase.entry, purchase.quote);
        return Sell(purchase, Charge::Everything);
    }

    if (response == LowCurrencyResponse::Fail) ClearPending();
    else if (currency == PaymentMethod::Gems) return PayWithConvertedGems(purchase);
    else if (OfferSmallestPack(currency, missing, purchase.reason)) return;

    const Shortfall& shortfall = *ShortfallOf(currency);
    PurchaseComplete(purchase, Result::Fail, shortfall.failure);
    DialogContent_GeneralInfo::Display(shortfall.notice);
}

// Pays with gems. If the player has too few, the missing gems are first bought for star rings.
void StorePurchases::PayWithConvertedGems(const Purchase& purchase) {
    // SpendGems() may start a purchase of missing gems, and only one purchase can be pending.
    ClearPending();
    GemStorage::SpendGems(
        purchase.quote.price, purchase.reason, purchase.entry->m_identifier, [self = Ref(this), purchase](bool paid) {
            self->m_pendingPurchase = purchase;
            if (paid) self->Sell(purchase, Charge::CardsOnly);
            else self->PurchaseComplete(purchase, Result::Fail, ShortfallOf(PaymentMethod::Gems)->failure);
        });
}

bool StorePurchases::OfferSmallestPack(PaymentMethod currency, int missing, std::string_view reason) {
    for (StoreEntry* pack : GetBestAvailableVirtualCurrencyBundle(currency, missing))
        if (StoreUtils::IsOsStoreIdValid(*pack)) return OfferPacks({pack}, currency, missing, reason);
    return false;
}

bool StorePurchases::OfferPacks(std::vector<StoreEntry*> packs, PaymentMethod currency, int missing,
                                std::string_view reason) {
    if (packs.empty()) return false;
    m_internalPurchase = {packs.front(), std::string(reason), StoreUtils::Quote(*packs.front())};
    if (DialogStack::NotNull())
        DialogStack::ShowDialog(RequirePurchaseDialog, PackOffer{std::move(packs), currency, missing,
                                                                 std::string(reason), GetShortfallOfferwallLocation()});
    return true;
}

void StorePurchases::Event_CompletePendingVirtualCurrency(const StoreEntry* pack, LowCurrencyResponse response,
                                                          std::string reason) {
    StoreEntry* chosen = pack ? StoreContent::GetStoreEntry(pack->m_identifier) : nullptr;
    if (!m_internalPurchase || !chosen || !StoreContent::IsVirtualCurrency(chosen->m_payment)) return;
    const Purchase purchase{chosen, reason, StoreUtils::Quote(*chosen)};
    m_internalPurchase = purchase;
    PayWithCurrency(purchase, response);
}

void StorePurchases::Event_CancelPendingVirtualCurrency(std::string reason) {
    if (m_pendingPurchase)
        PurchaseComplete({m_pendingPurchase->entry, reason, m_pendingPurchase->quote}, Result::Fail,
                         "cancel use virtualCurrency");
}

void StorePurchases::Event_CancelRequiredPurchase(std::string reason) {
    const std::optional<Purchase> cancelled = m_internalPurchase ? m_internalPurchase : m_pendingPurchase;
    if (!cancelled) return QVOutput::LogError("StorePurchases - There is no purchase to cancel.");
    DialogContent_GeneralInfo::Display(Notice::FailedPurchase);
    PurchaseComplete({cancelled->entry, reason, cancelled->quote}, Result::Fail, "ErrorPaymentCancelled");
}

void StorePurchases::PayWithLink(const Purchase& purchase) {
    const StoreEntry& entry = *purchase.entry;
    FinaliseStoreEntryPurchase(purchase, 0, Charge::Nothing, /*allowUnlockDialog=*/true);
    PurchaseComplete(purchase, Result::Success);
    RequestReward(StoreContent::DefaultRingOffer, entry.m_awards.m_playerRings, entry.m_rewardReason, ShowDialog::Yes,
                  purchase.reason);
    BlockFuturePurchases();
    OpenStoreItemURL(entry);
}

void StorePurchases::PayWithVideo(const Purchase& purchase) {
    m_rewardedVideoPurchase = purchase;
    if (!QVAdvertisement::Instance().IsRewardedVideoAvailable()) {
        PurchaseComplete(purchase, Result::Fail);
        DialogContent_GeneralInfo::Display(Notice::VideoAdsNotAvailable);
        return;
    }
    BlockFuturePurchases();
    AdvertHarnessOverlay::ActivateRewardedVideo(Bind<&StorePurchases::AwardRewardedVideo>(this),
                                                Bind<&StorePurchases::FailRewardedVideo>(this));
}

void StorePurchases::AwardRewardedVideo() {
    const Purchase purchase = *m_rewardedVideoPurchase;
    const StoreEntry& entry = *purchase.entry;
    ProcessManager::GetSystem<BannerVisibilityManager>()->SkipNextBannerShow();
    StoreGoods::TakeCards(entry, purchase.quote);
    EventDispatch::GenerateEventGuarded("ProvideContent", entry.m_identifier, "", "NOT SET", 1,
                                        ProvideContentSource::ContentReward, RewardReason::None, ShowDialog::Yes,
                                        purchase.reason, /*allowUnlockDialog=*/true);
    StorePopulator::ConsumeRewardedVideoUpgrade(entry);
    PurchaseComplete(purchase, Result::Reward);
    RewardedVideoStatus::NotifyVideoWatched();
}

void StorePurchases::FailRewardedVideo() { PurchaseComplete(*m_rewardedVideoPurchase, Result::Fail); }

void StorePurchases::Sell(const Purchase& purchase, Charge charge) {
    FinaliseStoreEntryPurchase(purchase, 1, charge, /*allowUnlockDialog=*/true);
    PurchaseComplete(purchase, Result::Success);
}

void StorePurchases::PurchaseComplete(Purchase purchase, Result result, std::string_view failure) {
    const StoreEntry& entry = *purchase.entry;
    const std::string_view currency = NameOf(purchase.quote.payment);
    const bool onTheWay = m_internalPurchase.has_value(), wasPack = onTheWay && m_internalPurchase->entry == &entry;
    const std::optional<Purchase> pending = m_pendingPurchase;
    ConditionalLog("{}: {}, for {}", entry.m_identifier, NameOf(result), purchase.reason);

    if (result == Result::Fail)
        GameAnalyticsCollector::PurchaseFailedEvent(entry.m_identifier, entry.TypeName(), currency,
                                                    purchase.quote.price, failure, onTheWay);
    else PropertyStore::SaveDelayed();
    if (result == Result::Success) {
        // True if the player bought this pack of currency only to pay for another purchase, which continues now.
        const bool goesOn = wasPack && pending;
        if (goesOn)
            StartPurchase({pending->entry, purchase.reason, StoreUtils::Quote(*pending->entry)},
                          LowCurrencyResponse::Fail);
        if (!wasPack) Audio::PlayClip(m_purchaseCompleteAudio, /*loop=*/false);
        GameAnalyticsCollector::PurchaseCompleteEvent(entry.m_identifier, entry.TypeName(), currency,
                                                      purchase.quote.price, onTheWay);
        if (goesOn) return;
    }

    // Clear the member first, because the callback may start the next purchase.
    const std::function<void(bool)> onConverted = std::exchange(m_convertedGemsPurchaseCallback, {});
    ClearPending();
    EventDispatch::GenerateEventGuarded("OnStorePurchaseCompleted", pending ? pending->entry : nullptr, result);
    if (onConverted) onConverted(result == Result::Success);
    else if (result == Result::Success && purchase.reason == Reason::StorePurchase) OnSold()(entry);
}

void StorePurchases::ClearPending() {
    m_pendingPurchase.reset();
    m_internalPurchase.reset();
}

void StorePurchases::FinaliseStoreEntryPurchase(const Purchase& purchase, int quantity, Charge charge,
                                                bool allowUnlockDialog) {
    StoreEntry& entry = *purchase.entry;
    StoreQuote paid = purchase.quote;
    if (charge == Charge::Nothing) paid.cards = 0;
    if (charge == Charge::Everything) StoreGoods::TakeCurrency(entry, paid, purchase.reason);
    StoreGoods::TakeCards(entry, paid);
    if (entry.IsOneShot()) StoreContent::OneShot_MarkPurchased(entry);
    StoreGoods::Give(entry, quantity, paid, purchase.reason, allowUnlockDialog);
    if (!entry.m_metaItems.empty()) OweParts(entry, purchase.reason);
    EventDispatch::GenerateEvent("OnFinaliseStoreEntryPurchaseFinished");
}

void StorePurchases::GiveForNothing(StoreEntry& entry, int quantity, std::string_view reason, bool allowUnlockDialog) {
    FinaliseStoreEntryPurchase({&entry, std::string(reason), StoreUtils::Quote(entry)}, quantity, Charge::Nothing,
                               allowUnlockDialog);
}

void StorePurchases::OweParts(const StoreEntry& bundle, std::string_view reason) {
    GameAnalyticsCollector::BundleReceivedEvent(bundle.m_identifier, reason);
    for (const StoreEntry* part : StoreUtils::BuildBundleChildItemList(bundle))
        m_owedParts.push_back(part->m_identifier);
    StoreOwedParts();
    StartRoutine(PayOwedParts());
}

Routine StorePurchases::PayOwedParts() {
    if (!StoreContent::StoreInitialised()) co_await Until(&StoreContent::StoreInitialised);
    co_await Seconds(secondsBeforeParts);
    const Finally store([this] { StoreOwedParts(); }); // if an error ends this routine, the other parts are still owed
    // Only pay the parts that are in the list now. If one of them is a package, another routine pays its parts.
    for (std::size_t count = m_owedParts.size(); count > 0; --count) {
        const std::string id = m_owedParts.front();
        m_owedParts.erase(m_owedParts.begin());
        if (StoreEntry* part = StoreContent::GetStoreEntry(id))
            GiveForNothing(*part, 1, Reason::MetaItem, /*allowUnlockDialog=*/true);
    }
}

void StorePurchases::StoreOwedParts() const {
    if (m_owedParts.empty()) PropertyStore::Remove(owedPartsProperty);
    else PropertyStore::Store(owedPartsProperty, fmt::to_string(fmt::join(m_owedParts, ",")));
    PropertyStore::SaveDelayed();
}

void StorePurchases::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_owedParts = Split(properties.GetString(owedPartsProperty), ',', EmptyParts::Drop);
    m_owedParts.resize(std::min(m_owedParts.size(), mostOwedParts));
    if (!m_owedParts.empty()) StartRoutine(PayOwedParts());
}
