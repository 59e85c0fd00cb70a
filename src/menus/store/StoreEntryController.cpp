/*
 * Fills a card from a store entry and passes its clicks on. PopulateEntry stores the entry and its
 * quote, clears what a former entry may have left, writes the texts, progress and picture, and
 * ends with the offer tags and the buy button. The helper steps read m_storeEntry and m_quote, so
 * they work only after both are set. A click hands the card itself to StoreEvents, which reads the
 * current entry from it, unless an override takes the click.
 */
#include "menus/store/StoreEntryController.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "menus/store/StoreEvents.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/DoubleStoreRings.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "progress/zones/HappinessSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(StoreEntryController);

namespace {

using State = StoreEntry::State;

// Only these two store entries have a description on their cards.
constexpr std::string_view STORE_ID_FREE_REVIVE = "free_revive", STORE_ID_DOUBLE_RINGS = "double_rings";

// Ignores a null part, so callers can switch optional widgets without a check of their own.
void Switch(Ref<Object> part, bool on) {
    if (part) part->SetActive(on);
}

// Sets the text. Hides an empty label, so that it takes no space in the layout.
void Write(Ref<Text> label, std::string_view text) {
    if (!label) return;
    label->SetText(std::string(text));
    label->GetObject().SetActive(!text.empty());
}

// Drops the fraction before formatting: 125 rings at a factor of 1.5 give 187.5 and show as 187.
std::string Number(double amount) { return LanguageUtils::FormatNumber(TruncateToInt(amount)); }

// An amount below 1 counts as absent. Stars are tested first, so if both amounts are below 1 the
// text for rings is used. With 0 rings and 20 stars, the second test picks the text for stars
// alone.
std::string DescribeRings(double rings, double stars, bool raised) {
    if (stars < 1)
        return StringTable::Format(raised ? "STORE_BUNDLE_DESCRIPTION_RINGS_NOW"_text
                                          : "STORE_BUNDLE_DESCRIPTION_RINGS_NEW"_text,
                                   Number(rings));
    if (rings < 1)
        return StringTable::Format(raised ? "STORE_BUNDLE_DESCRIPTION_STARS_NOW"_text
                                          : "STORE_BUNDLE_DESCRIPTION_STARS_NEW"_text,
                                   Number(stars));
    return StringTable::Format(raised ? "STORE_BUNDLE_DESCRIPTION_RINGS_AND_STARS_NOW"_text
                                      : "STORE_BUNDLE_DESCRIPTION_RINGS_AND_STARS_NEW"_text,
                               Number(rings), Number(stars));
}

}

void StoreEntryController::PopulateEntry(StoreEntry& entry, Display flags) {
    // The card keeps only this pointer, so the entry must stay alive as long as the card can be
    // enabled, clicked or asked for it.
    m_storeEntry = &entry;
    m_quote = StoreUtils::Quote(entry);
    const PurchaseOptions option = StorePopulator::DeterminePurchaseOption(entry, flags);
    // Must come before the display steps, because DisplayAmounts may already turn on the offer and
    // dual amount groups and fill the labels for the old amounts.
    Reset();
    DisplayTitle();
    DisplayDescription();
    DisplayEntryCount();
    DisplayProgress(entry);
    Display2DImage();
    // Runs after DisplayDescription, which may have set a tag for raised or doubled amounts. The
    // sale look replaces that tag, and the entry's own offer text below replaces either of them.
    if (entry.Has(State::OnSale)) SetSale();
    // An entry that can't be bought now shows no offer, whatever the steps above have turned on.
    if (option != PurchaseOptions::Available) Switch(m_OfferGroup, false);
    else if (!entry.m_offerSellText.empty()) SetOffer(TextId(entry.m_offerSellText));
    UpdatePurchaseButtons(option);
}

void StoreEntryController::PopulateMinimalEntry(const StoreEntry& entry, Display flags) {
    // Leaves m_storeEntry, the texts and the button alone, so it can run in each frame of a
    // download.
    if (HasFlag(flags, Display::UpdateDownload)) DisplayProgress(entry);
}

void StoreEntryController::Reset() {
    // These parts are filled only in some cases, so they would otherwise keep the values of the
    // former entry. SetSale and SetOffer each set both m_bestValue and m_SpecialOffer, so those
    // two are left out here.
    for (const Ref<Object>& part : {m_SaleRoot, m_OfferGroup, m_DualAmountGroup}) Switch(part, false);
    for (const Ref<Text>& label : {m_wasCost, m_wasAmountText, m_primaryWasAmountText, m_secondaryWasAmountText})
        Write(label, "");
}

void StoreEntryController::DisplayTitle() {
    const StoreEntry& entry = *m_storeEntry;
    // Gems are tested first, so an entry that awards them has no title even if its type is
    // CharacterCards.
    if (entry.m_awards.m_playerGems > 0) Write(m_title, "");
    else if (entry.m_type != StoreEntryType::CharacterCards) Write(m_title, StoreUtils::GetStoreIdName(entry));
    else Write(m_title, CharacterContentManager::GetLocalisedName(entry.m_character));
}

void StoreEntryController::DisplayDescription() {
    const StoreEntry& entry = *m_storeEntry;
    // A pack without gems shows only the amount group, and a pack with gems starts with both
    // groups on. An entry that isn't a pack shows only the info group.
    const bool isPack = entry.m_type == StoreEntryType::Currency && entry.m_payment != PaymentMethod::External &&
                        entry.m_payment != PaymentMethod::Web;
    Switch(m_InfoGroup, !isPack || entry.m_awards.m_playerGems > 0);
    Switch(m_AmountRewardedGroup, isPack);

    // A currency entry with a description of its own skips DisplayAmounts, and with it the amount
    // labels and the tag for raised amounts.
    if (entry.m_description.empty() && entry.m_type == StoreEntryType::Currency) DisplayAmounts();
    else Write(m_description, StringTable::GetString(entry.m_description));
    // Overrules Write, which shows any label that has text. It has to stay after the writes above,
    // or the descriptions of other entries would appear.
    if (m_description)
        m_description->GetObject().SetActive(entry.m_identifier == STORE_ID_FREE_REVIVE ||
                                             entry.m_identifier == STORE_ID_DOUBLE_RINGS);
}

void StoreEntryController::DisplayAmounts() {
    const StoreEntry::Awards& awards = m_storeEntry->m_awards;
    const bool doubled = DoubleStoreRings::IsToBeDoubled(*m_storeEntry);
    // The factor scales rings and stars, but not gems.
    const double factor = DoubleStoreRings::Factor(*m_storeEntry);
    const double rings = factor * awards.m_playerRings, stars = factor * awards.m_playerStars;
    const int gems = awards.m_playerGems;

    // Each comparison adds 0 or 1. So 500 rings with 20 stars give 2 and use the dual group, while
    // 500 rings alone give 1 and use the single label.
    if ((rings > 0) + (stars > 0) + (gems > 0) > 1) {
        Switch(m_AmountRewardedGroup, false);
        Switch(m_DualAmountGroup, true);
        Write(m_primaryAwardedAmountText, Number(rings));
        Write(m_secondaryAwardedAmountText, Number(stars));
        if (doubled) Write(m_primaryWasAmountText, Number(awards.m_baseRings));
        if (doubled) Write(m_secondaryWasAmountText, Number(awards.m_baseStars));
    } else {
        // At most one of the three amounts is above zero here, so the maximum is the one that is
        // awarded.
        Write(m_awardedAmountText, Number(std::max({rings, stars, double(gems)})));
        if (doubled) Write(m_wasAmountText, Number(rings > 0 ? awards.m_baseRings : awards.m_baseStars));
    }

    // Compares the amounts after the factor with the base amounts. 1000 rings on a base of 1000 at
    // a factor of 2 become 2000, which is raised and doubled and gets the 2x tag. 1200 rings
    // without doubling are only raised and get the sale look.
    const bool raised = rings > awards.m_baseRings || stars > awards.m_baseStars || gems > awards.m_baseGems;
    // Uses SetText rather than Write, because DisplayDescription decides afterwards whether the
    // label is visible.
    if (m_description) m_description->SetText(rings > 0 || stars > 0 ? DescribeRings(rings, stars, raised) : "");
    if (raised && doubled) SetOffer("STORE_PROMO_2X_RINGS"_text);
    else if (raised) SetSale();
}

void StoreEntryController::DisplayEntryCount() {
    const StoreEntry& entry = *m_storeEntry;
    if (entry.m_type != StoreEntryType::PowerUp || entry.IsOneShot()) {
        Write(m_ownedPowerUpsCountText, "");
        return Write(m_ShowAwardedItemCountText, "");
    }
    // The count is looked up for the carousel's front character, not for the character of the
    // entry.
    const int owned = PowerUpsInventory::GetPowerUpCount(entry.m_powerUpType, Carousel::FrontCharacterID());
    Write(m_ownedPowerUpsCountText, StringTable::GetString("WALLET_YOU_HAVE"_text) + " " + Number(owned));
    Write(m_ShowAwardedItemCountText, "×" + Number(entry.m_powerUpCount));
}

// Takes the entry as a parameter because PopulateMinimalEntry calls it without storing one. An
// entry with neither a download nor an upgrade level leaves the value unset, which hides the bar.
void StoreEntryController::DisplayProgress(const StoreEntry& entry) {
    std::optional<float> progress;
    if (entry.Has(State::Downloading | State::Downloaded)) {
        progress = entry.m_downloadProgress;
    } else if (entry.m_type == StoreEntryType::Upgrade) {
        const int level = PowerUpsInventory::GetPowerUpLevel(entry.m_powerUpType, entry.m_character);
        // Level 3 of 6 slots fills half of the bar. The lower bound of 1 prevents a division by
        // zero for an entry without slots.
        progress = float(level) / std::max(entry.m_powerUpSlots, 1);
    }
    Switch(m_ShowProgress, progress.has_value());
    if (m_Progress) m_Progress->SetFill(progress.value_or(0));
}

void StoreEntryController::Display2DImage() {
    // OnEnable can run before the first PopulateEntry, so the entry may still be null. A card that
    // is filled while inactive gets its picture when OnEnable calls this again.
    if (!m_storeEntry || !m_EntryVisualRoot || !GetObject().Active()) return;
    // Keep the picture if the store entry is the same. But always reload the picture of a character, because a live
    // event may have replaced the character in the entry.
    if (m_picturedEntry == m_storeEntry && m_storeEntry->m_character.empty()) return;
    m_picturedEntry = m_storeEntry;
    m_visualContentLoader.PlaceVisual(*m_EntryVisualRoot, {.storeEntryRequest = m_storeEntry}, /*showQuantity=*/true);
}

void StoreEntryController::Clear2DImage() {
    // Without this, Display2DImage would take the unloaded picture for the current one and leave
    // the card without it when the same entry is shown again.
    m_picturedEntry = nullptr;
    m_visualContentLoader.Unload();
}

// SetSale and SetOffer overwrite each other's label and special sign, so the last call wins. Only
// this one turns on m_SaleRoot, and a later SetOffer leaves it on.
void StoreEntryController::SetSale() {
    for (const Ref<Object>& part : {m_SaleRoot, m_OfferGroup, m_SpecialOffer}) Switch(part, true);
    Write(m_bestValue, "");
}

void StoreEntryController::SetOffer(Strings text) {
    Switch(m_OfferGroup, true);
    Switch(m_SpecialOffer, false);
    Write(m_bestValue, StringTable::GetString(text));
}

void StoreEntryController::UpdatePurchaseButtons(PurchaseOptions option) {
    const StoreEntry& entry = *m_storeEntry;
    // Only an upgrade that can be bought now and has a rewarded advert gets the video button.
    // Other entries share one look, and their icon and text tell the price.
    const bool forVideo =
        option == PurchaseOptions::Available && entry.m_type == StoreEntryType::Upgrade && entry.Has(State::RewardedAd);
    // Has to come first, because on a new card it creates the button that the next lines use.
    UpdateButtonAppearanceForCurrency(forVideo ? StoreEntryButtonState::Video : StoreEntryButtonState::RealCurrency);
    // The three lines here undo what the last entry set. The cases below may change it again, such
    // as DisplayPurchasedInfo, which can make the button usable once more.
    m_currentButton->SetInteractable(option == PurchaseOptions::Available);
    m_currentButtonState->SetButtonIcon({});
    SetNotice(Notice::None);

    switch (option) {
    case PurchaseOptions::Available: return SetBuyContentAndAppearance();
    case PurchaseOptions::Purchased: return DisplayPurchasedInfo();
    case PurchaseOptions::Unavailable: return SetNotice(Notice::Unavailable);
    case PurchaseOptions::Pending: return SetNotice(Notice::Busy);
    case PurchaseOptions::Downloading: return SetNotice(Notice::Downloading);
    }
}

void StoreEntryController::UpdateButtonAppearanceForCurrency(StoreEntryButtonState kind) {
    // Keeps the existing button while its kind stays the same, so refilling a card doesn't replace
    // a button under the player's finger.
    if (kind == m_currencyStateType) return;
    m_currencyStateType = kind;
    if (m_currentButtonState) m_currentButtonState->GetObject().Destroy();

    const StoreEntryAppearanceManager& looks = *StoreEntryAppearanceManager::Instance();
    m_currentButtonState =
        kind == StoreEntryButtonState::Video
            ? looks.GetNewVideoInstance(*m_buttonParent, /*worldPositionStays=*/false, m_storeEntry->m_identifier)
            : CopyOf(*looks.GetButtonStateForCurrency(kind), *m_buttonParent);
    m_currentButtonState->GetObject().SetName("Buy");
    Rectangle::Of(*m_currentButtonState).FillParent();
    m_currentButton = m_currentButtonState->GetObject().Get<QVButton>();
    // The handlers belong to the button object, so each newly created button needs both of them
    // again.
    m_currentButton->RegisterOnClick(Bind<&StoreEntryController::OnButtonClick>(this));
    m_currentButton->OnButtonClickAttempt().Add(Bind<&StoreEntryController::OnButtonClickAttempt>(this));
}

void StoreEntryController::SetBuyContentAndAppearance() {
    const StoreEntry& entry = *m_storeEntry;
    ButtonState& button = *m_currentButtonState;
    // The entry's own button text wins over all the cases below, including video and price.
    if (!entry.m_buttonText.empty()) return button.UpdateLocalisation(TextId(entry.m_buttonText));

    if (m_currencyStateType == StoreEntryButtonState::Video) {
        button.SetButtonIcon(StoreEntryAppearanceManager::Instance()->WatchVideoIcon());
        button.UpdateLocalisation("STORE_WATCH_VIDEOS"_text);
    } else if (m_quote.payment == PaymentMethod::CharacterCards) {
        button.SetText(StringTable::Format("STORE_CHARACTER_CARDS_AWARD"_text, Number(m_quote.cards),
                                           CharacterContentManager::GetLocalisedName(m_quote.cardID)));
    } else if (m_quote.payment == PaymentMethod::Unpurchasable) {
        DisplayUnpurchasableInfo();
    } else if (StoreContent::IsVirtualCurrency(m_quote.payment) && m_quote.price > 0) {
        DisplayPrice();
    } else {
        button.UpdateLocalisation("STORE_FREE"_text);
    }
}

void StoreEntryController::DisplayPrice() {
    const int price = m_quote.price;
    m_currentButtonState->SetButtonIcon(
        StoreEntryAppearanceManager::Instance()->GetVirtualCurrencySprite(m_quote.payment));
    // Without a sale, the plain price is enough. With a sale price of 80 and a base cost of 100,
    // the button shows 80 and m_wasCost shows 100. If the base cost isn't higher, m_wasCost stays
    // hidden as Reset left it.
    if (!m_storeEntry->Has(State::OnSale)) return m_currentButtonState->SetText(Number(price));

    m_currentButtonState->SetText(StringTable::Format("STORE_SALE_PRICE_NOW"_text, Number(price)));
    const int before = StoreUtils::GetItemCost(*m_storeEntry, StoreUtils::EntryType::Base);
    if (before > price) Write(m_wasCost, StringTable::Format("STORE_SALE_PRICE_WAS"_text, Number(before)));
}

void StoreEntryController::DisplayPurchasedInfo() {
    const std::string& label = m_storeEntry->m_purchasedString;
    m_currentButtonState->UpdateLocalisation(label.empty() ? "STORE_OWNED"_text : TextId(label));
    // UpdatePurchaseButtons has just disabled the button for a bought entry. A download or a
    // social link still needs its click, which for a bought link makes StoreEvents open it.
    m_currentButton->SetInteractable(label == "BUTTON_DOWNLOAD" || m_storeEntry->IsSocialLink());
    Switch(m_SaleRoot, false);
}

// Reached from an available entry whose quote has no way to pay, so a notice takes the place of
// the button. It names the zone that gives the character, or says unavailable if there is no such
// zone.
void StoreEntryController::DisplayUnpurchasableInfo() {
    const TrackZone zone = HappinessSystem::Instance()->GetZoneFromCharacterReward(m_storeEntry->m_character);
    if (zone == TrackZone::Invalid) return SetNotice(Notice::Unavailable);
    SetNotice(Notice::Unpurchasable);
    Write(m_Unpurchasable, StringTable::Format("ZONE_CHARACTER_DESC"_text, TrackDatabaseAccessor::GetZoneName(zone),
                                               StoreUtils::GetStoreIdName(*m_storeEntry)));
}

// Shows either the button or the notice group, never both. A download also shows the busy sign.
// The text in m_Unpurchasable is cleared for the other notices, but the caller must write it for
// Unpurchasable.
void StoreEntryController::SetNotice(Notice notice) {
    m_currentButton->GetObject().SetActive(notice == Notice::None);
    Switch(m_DisabledGroup, notice != Notice::None);
    Switch(m_Unavailable, notice == Notice::Unavailable);
    Switch(m_Downloading, notice == Notice::Downloading);
    Switch(m_Busy, notice == Notice::Busy || notice == Notice::Downloading);
    if (notice != Notice::Unpurchasable) Write(m_Unpurchasable, "");
}

void StoreEntryController::OnButtonClick() {
    if (m_buttonClickOverride.authored.empty()) m_storeEvents->Trigger_EntryPurchaseRequested(*this);
    else m_buttonClickOverride();
}

void StoreEntryController::OnButtonClickAttempt(bool accepted) const {
    if (!m_sendButtonAnalyticsEvent) return;
    // A card named Card with the tag Top is reported as Card_Top, and with a blank tag just as
    // Card.
    const std::string name = IsBlank(m_analyticsTag) ? Name() : Name() + "_" + m_analyticsTag;
    GameAnalyticsCollector::LowFrequencyButtonPressedEvent(name, accepted);
}
