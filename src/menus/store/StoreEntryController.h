/*
 * Holds the state of a reusable card: the entry it points to, the quote taken for it, the picture
 * that is loaded and the button that was made. The button isn't one of the described widgets but
 * is created at run time and replaced when its kind changes. Filling and enabling the card may
 * happen in either order, and the picture is loaded once both have happened.
 */
#pragma once
#include "common/localisation/Strings.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StoreQuote.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Image;
class Text;
}
class QVButton;
class StoreEvents;

// The card of a store entry, with its picture and price. The same card is reused for different entries. All widgets
// except m_buttonParent may be null.
class StoreEntryController : public Component {
public:
    using Display = StorePopulator::Display;

    StoreEntry* GetStoreEntry() const { return m_storeEntry; }
    // Falls back to the card's own object if there is no place for a picture, so callers always
    // get a position to start from.
    Ref<Object> ParticleSpawnRect() const { return m_EntryVisualRoot ? *m_EntryVisualRoot : GetObject(); }
    void SetAnalyticsTag(std::string tag) { m_analyticsTag = std::move(tag); }

    // Can be called again at any time, for the same entry or another one. It must have run once
    // before the button exists.
    void PopulateEntry(StoreEntry& entry, Display flags);
    // Updates only the progress bar, and only if `flags` contain Display::UpdateDownload.
    void PopulateMinimalEntry(const StoreEntry& entry, Display flags);

protected:
    void OnEnable() override { Display2DImage(); }
    // A card that is disabled gives up its picture, so cards waiting for reuse don't keep one
    // loaded.
    void OnDisable() override { Clear2DImage(); }

private:
    using PurchaseOptions = StorePopulator::PurchaseOptions;
    // A notice that the card shows in place of its buy button.
    enum class Notice { None, Unavailable, Unpurchasable, Busy, Downloading };

    void Reset();
    void DisplayTitle();
    void DisplayDescription();
    void DisplayAmounts();
    void DisplayEntryCount();
    void DisplayProgress(const StoreEntry& entry);
    void Display2DImage();
    void Clear2DImage();
    void SetSale();
    void SetOffer(Strings text);

    void UpdatePurchaseButtons(PurchaseOptions option);
    void UpdateButtonAppearanceForCurrency(StoreEntryButtonState kind);
    void SetBuyContentAndAppearance();
    void DisplayPrice();
    void DisplayPurchasedInfo();
    void DisplayUnpurchasableInfo();
    void SetNotice(Notice notice);

    void OnButtonClick();
    void OnButtonClickAttempt(bool accepted) const;

    Ref<Text> m_title, m_description, m_wasCost, m_bestValue, m_Unpurchasable;
    Ref<Text> m_awardedAmountText, m_wasAmountText;
    Ref<Text> m_primaryAwardedAmountText, m_primaryWasAmountText, m_secondaryAwardedAmountText,
        m_secondaryWasAmountText;
    Ref<Text> m_ShowAwardedItemCountText, m_ownedPowerUpsCountText;
    Ref<Object> m_InfoGroup, m_AmountRewardedGroup, m_DualAmountGroup;
    Ref<Object> m_SaleRoot, m_OfferGroup, m_SpecialOffer, m_ShowProgress;
    Ref<Object> m_DisabledGroup, m_Unavailable, m_Downloading, m_Busy;
    Ref<Image> m_Progress;
    Ref<Object> m_EntryVisualRoot, m_buttonParent;
    // Needed for every click that m_buttonClickOverride doesn't take.
    Ref<StoreEvents> m_storeEvents;
    CallbackList<> m_buttonClickOverride; // if not empty, called in place of the purchase
    bool m_sendButtonAnalyticsEvent = false;

    // Not owned by the card, and null until the first PopulateEntry.
    StoreEntry* m_storeEntry = nullptr;
    // Taken at the last PopulateEntry, so a price that changes later shows only after the card is
    // filled again.
    StoreQuote m_quote;
    VisualContentLoader m_visualContentLoader;
    // Compared by address only and never read through. Null while no picture is loaded.
    const StoreEntry* m_picturedEntry = nullptr;
    // Starts as None, which differs from both kinds that UpdatePurchaseButtons asks for, so the
    // first call builds a button.
    StoreEntryButtonState m_currencyStateType = StoreEntryButtonState::None;
    Ref<ButtonState> m_currentButtonState;
    // Sits on the same object as m_currentButtonState, so the two are always replaced together.
    Ref<QVButton> m_currentButton;
    std::string m_analyticsTag;

    DESCRIBE(StoreEntryController, Component, m_title, m_description, m_wasCost, m_bestValue, m_Unpurchasable,
             m_awardedAmountText, m_wasAmountText, m_primaryAwardedAmountText, m_primaryWasAmountText,
             m_secondaryAwardedAmountText, m_secondaryWasAmountText, m_ShowAwardedItemCountText,
             m_ownedPowerUpsCountText, m_InfoGroup, m_AmountRewardedGroup, m_DualAmountGroup, m_SaleRoot, m_OfferGroup,
             m_SpecialOffer, m_ShowProgress, m_DisabledGroup, m_Unavailable, m_Downloading, m_Busy, m_Progress,
             m_EntryVisualRoot, m_buttonParent, m_storeEvents, m_buttonClickOverride, m_sendButtonAnalyticsEvent)
};
