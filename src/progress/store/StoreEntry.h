#pragma once
#include "common/PaymentMethod.h"
#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "progress/rewards/RewardReason.h"
#include "progress/store/ObjectMonitor.h"
#include "services/consent/AgeRestriction.h"

ENUMERATION(StoreEntryType, Currency, PowerUp, Upgrade, Event, Character, Wallpaper_Deprecated, Meta, CharacterCards)
// The section of the store that lists an entry.
ENUMERATION(StoreGroup, Currency_Deprecated, PowerUps, Upgrades, Free, None, Characters, Wallpaper_Deprecated,
            DailyChallenge, DailyRewards, Rings, Korvex, Gems, Promos, CharacterCardItems, CharacterCardsStore)

// What a sale or a live event may change about an entry. Values come in pairs: "base" is the normal one, "player" what
// he pays and gets now.
struct StoreTerms {
    FLAG_ENUMERATION(State, Hidden = 1, OneShot = 2, ShowInEditor = 4, OnSale = 8, Purchased = 16,
                     RequiresConnection = 32, ShowIfPurchased = 64, Downloaded = 128, Downloading = 256, IsMeta = 1024,
                     RewardedAd = 2048)

    struct Awards {
        int m_baseRings = 100, m_baseStars = 0, m_baseGems = 0, m_baseCharacterCards = 0;
        int m_playerRings = 0, m_playerStars = 0, m_playerGems = 0, m_playerCharacterCards = 0;

        DESCRIBE(Awards, void, m_baseRings, m_baseStars, m_baseGems, m_baseCharacterCards)
    };
    // One price. An upgrade has one for the step from each level, all else only the first.
    struct Cost {
        int m_baseCost = 0, m_playerCost = 0;
        PaymentMethod m_payment = PaymentMethod::Rings; // counts where the entry's is Mixed
        bool m_allowVideoPayment = false;
        int m_baseCharacterCardCost = 0, m_playerCharacterCardCost = 0;
        std::string m_characterCardID; // whose cards

        DESCRIBE(Cost, void, m_baseCost, m_payment, m_allowVideoPayment, m_baseCharacterCardCost, m_characterCardID)
    };

    State m_state{};
    std::string m_character; // of a character, of cards, of an upgrade
    PowerUpType m_powerUpType = PowerUpType::Magnet;
    int m_powerUpCount = 1;
    Awards m_awards;
    std::string m_offerSellText; // the text id of its banner
    std::vector<Cost> m_cost{1};
    PaymentMethod m_payment = PaymentMethod::Rings;
    PaymentMethod m_paymentBack = PaymentMethod::Rings; // what it is again when a one-shot turns out not to be bought

    DESCRIBE(StoreTerms, void, m_state, m_character, m_powerUpType, m_powerUpCount, m_awards, m_offerSellText, m_cost,
             m_payment)
};

// Something that the game sells or gives. Entries are told apart by their address, and the StoreContent keeps each for
// as long as the game runs, also after it has left the stock: anybody may hold on to a pointer.
struct StoreEntry : StoreTerms {
    FLAG_ENUMERATION(SupportedPlatforms, ios = 1, windows = 2, google = 4, amazon = 8, other = 16)

    // The ids of the product in the platform's own store.
    struct OSStore {
        std::string m_baseiTunesId, m_playeriTunesId;

        DESCRIBE(OSStore, void, m_baseiTunesId, m_playeriTunesId)
    };
    // A part of a bundle.
    struct MetaItem {
        std::string m_id;
        bool m_forceHideParentIfPurchased = false;

        DESCRIBE(MetaItem, void, m_id, m_forceHideParentIfPurchased)
    };

    bool Has(State flag) const { return HasFlag(m_state, flag); }
    void Set(State flag, bool on);
    bool IsOneShot() const { return Has(State::OneShot); }
    // By the last validation, or by its own flag if that has changed since.
    bool IsHidden() const { return m_hiddenByValidation.value_or(Has(State::Hidden)); }
    bool IsSocialLink() const; // whose button still opens it once it is bought
    std::string_view TypeName() const { return NameOf(m_type); }
    // Beyond the last there is no price.
    const Cost& CostAt(int level) const;
    // The first price, base and player, for good: also among the defaults.
    void SetPrice(int price);

    void StoreDefaults() { m_defaults = *this; }
    // Keeps what the player has done with it: bought, downloaded, been offered for a video.
    void ResetToDefaults();
    StoreEntry DeepCopy() const { return *this; }

    std::string m_identifier;
    StoreEntryType m_type = StoreEntryType::PowerUp;
    StoreGroup m_group = StoreGroup::None;
    std::string m_image;                                                                      // in the atlas "store"
    std::string m_title, m_title_alternative, m_description, m_buttonText, m_purchasedString; // text ids
    RewardReason m_rewardReason = RewardReason::None;
    std::vector<MetaItem> m_metaItems;

    // Upgrades
    int m_upgradeInitialLevel = 0, m_powerUpSlots = 13; // the first and the highest level
    bool m_upgradeToMax = false;

    // Who is offered it
    SupportedPlatforms m_supportedPlatforms{};
    AgeRestriction::RestrictedFeature m_ageGateFeature = AgeRestriction::RestrictedFeature::None;
    std::optional<bool> m_displayIfCharacterUnlocked, m_displayIfEnoughToUnlockCharacter;
    std::optional<bool> m_hiddenByValidation;

    // Payments from outside
    ObjectMonitor::PlugIns m_externalPlugIn = ObjectMonitor::PlugIns::Videos;
    std::string m_appLink, m_webLink;
    OSStore m_osStore;
    float m_downloadProgress = 0;

    StoreTerms m_defaults; // from which every pass of the modifiers starts

    DESCRIBE(StoreEntry, StoreTerms, m_identifier, m_type, m_group, m_image, m_title, m_title_alternative,
             m_description, m_buttonText, m_purchasedString, m_rewardReason, m_metaItems, m_upgradeToMax,
             m_supportedPlatforms, m_ageGateFeature, m_displayIfCharacterUnlocked, m_displayIfEnoughToUnlockCharacter,
             m_externalPlugIn, m_appLink, m_webLink, m_osStore)
};
