#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/PowerUpType.h"
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"
#include "progress/store/ObjectMonitor.h"
#include "services/consent/AgeRestriction.h"

ENUMERATION(StoreEntryType, Currency, PowerUp, Upgrade, Event, Character, Wallpaper_Deprecated, Meta, CharacterCards)
// The section of the store that lists an entry.
ENUMERATION(StoreGroup, Currency_Deprecated, PowerUps, Upgrades, Free, None, Characters, Wallpaper_Deprecated,
            DailyChallenge, DailyRewards, Rings, Korvex, Gems, Promos, CharacterCardItems, CharacterCardsStore)

// The parts of a store entry that a sale or a live event may change. Members with "base" in their name hold normal
// values, members with "player" hold current values.
struct StoreTerms {
    FLAG_ENUMERATION(State, Hidden = 1, OneShot = 2, ShowInEditor = 4, OnSale = 8, Purchased = 16,
                     RequiresConnection = 32, ShowIfPurchased = 64, Downloaded = 128, Downloading = 256, IsMeta = 1024,
                     RewardedAd = 2048)

    struct Awards {
        int m_baseRings = 100, m_baseStars = 0, m_baseGems = 0, m_baseCharacterCards = 0;
        int m_playerRings = 0, m_playerStars = 0, m_playerGems = 0, m_playerCharacterCards = 0;

        DESCRIBE(Awards, void, m_baseRings, m_baseStars, m_baseGems, m_baseCharacterCards)
    };
    // A price of an entry. An upgrade has several prices, one for each step to the next level. Other entries have only
    // one.
    struct Cost {
        int m_baseCost = 0, m_playerCost = 0;
        // Currency of this price. Used only if the store entry has prices in different currencies
        // (PaymentMethod::Mixed).
        PaymentMethod m_payment = PaymentMethod::Rings;
        bool m_allowVideoPayment = false;
        int m_baseCharacterCardCost = 0, m_playerCharacterCardCost = 0;
        std::string m_characterCardID; // id of the character whose cards are the price

        DESCRIBE(Cost, void, m_baseCost, m_payment, m_allowVideoPayment, m_baseCharacterCardCost, m_characterCardID)
    };

    State m_state{};
    std::string m_character; // id of the character that the entry belongs to; may be empty
    PowerUpType m_powerUpType = PowerUpType::Magnet;
    int m_powerUpCount = 1;
    Awards m_awards;
    std::string m_offerSellText; // id of the text on the store entry's banner, such as "Best value"
    std::vector<Cost> m_cost{1};
    PaymentMethod m_payment = PaymentMethod::Rings;
    // The original payment. After a one-time purchase, m_payment changes to Free.
    PaymentMethod m_paymentBack = PaymentMethod::Rings;

    DESCRIBE(StoreTerms, void, m_state, m_character, m_powerUpType, m_powerUpCount, m_awards, m_offerSellText, m_cost,
             m_payment)
};

// Something that the game sells or gives. Pointers to entries stay valid until the game ends, even if the entry is no
// longer in stock.
struct StoreEntry : StoreTerms {
    FLAG_ENUMERATION(SupportedPlatforms, ios = 1, windows = 2, google = 4, amazon = 8, other = 16)

    // The ids of the product in the platform's own store.
    struct OSStore {
        std::string m_baseiTunesId, m_playeriTunesId;

        DESCRIBE(OSStore, void, m_baseiTunesId, m_playeriTunesId)
    };
    // One of the store entries that a bundle contains. A bundle is a store entry that gives several others.
    struct MetaItem {
        std::string m_id;
        bool m_forceHideParentIfPurchased = false;

        DESCRIBE(MetaItem, void, m_id, m_forceHideParentIfPurchased)
    };

    bool Has(State flag) const { return HasFlag(m_state, flag); }
    void Set(State flag, bool on);
    bool IsOneShot() const { return Has(State::OneShot); }
    // True if the store's screens must not show this entry. Call StoreContent::ValidateEntry first, which updates this.
    bool IsHidden() const { return m_hiddenByValidation.value_or(Has(State::Hidden)); }
    bool IsSocialLink() const;
    std::string_view TypeName() const { return NameOf(m_type); }
    // Returns the price of the step from this level to the next; if there is none, a Cost with PaymentMethod::Free.
    const Cost& CostAt(int level) const;
    // Changes the price of an entry that has only one price. ResetToDefaults keeps the new price.
    void SetPrice(int price);

    void StoreDefaults() { m_defaults = *this; }
    // Restores the normal price and contents, without discounts or other changes by live events. Keeps the flags
    // Purchased, Downloaded, Downloading and RewardedAd.
    void ResetToDefaults();
    StoreEntry DeepCopy() const { return *this; }

    std::string m_identifier;
    StoreEntryType m_type = StoreEntryType::PowerUp;
    StoreGroup m_group = StoreGroup::None;
    std::string m_image; // sprite in the atlas "store"
    std::string m_title, m_title_alternative, m_description, m_buttonText, m_purchasedString; // text ids
    RewardReason m_rewardReason = RewardReason::None;
    std::vector<MetaItem> m_metaItems;

    int m_upgradeInitialLevel = 0, m_powerUpSlots = 13; // lowest and highest level of an upgrade
    bool m_upgradeToMax = false;

    SupportedPlatforms m_supportedPlatforms{};
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None;
    std::optional<bool> m_displayIfCharacterUnlocked, m_displayIfEnoughToUnlockCharacter;
    std::optional<bool> m_hiddenByValidation;

    // How the player pays if the payment is PaymentMethod::External. Videos means: by watching a video advert.
    ObjectMonitor::PlugIns m_externalPlugIn = ObjectMonitor::PlugIns::Videos;
    std::string m_appLink, m_webLink;
    OSStore m_osStore;
    float m_downloadProgress = 0;

    StoreTerms m_defaults; // normal price and contents, which ResetToDefaults restores

    DESCRIBE(StoreEntry, StoreTerms, m_identifier, m_type, m_group, m_image, m_title, m_title_alternative,
             m_description, m_buttonText, m_purchasedString, m_rewardReason, m_metaItems, m_upgradeToMax,
             m_supportedPlatforms, m_ageGateFeature, m_displayIfCharacterUnlocked, m_displayIfEnoughToUnlockCharacter,
             m_externalPlugIn, m_appLink, m_webLink, m_osStore)
};
