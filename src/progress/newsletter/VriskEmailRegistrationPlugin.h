#pragma once
#include "core/systems/ISystem.h"
#include "progress/newsletter/EmailRegistrationModule.h"
#include "services/tuning/FeatureSections.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;
struct StoreEntry;
namespace Quovell {
class QVPropertyList;
}

// Holds the player's newsletter form and the progress of the sign-up, and gives the reward. The address is saved only
// on the device, encrypted. Application-wide system.
class VriskEmailRegistrationPlugin : public PlainSystem, public IEmailRegistrationPlugin {
public:
    static constexpr std::string_view EmailRewardDialog = "Email Registration Reward";

    struct SubscriptionReward {
        bool IsCharacterCardReward = false;
        std::string CardCharacterID, RewardStoreID;
        int RewardQuantity = 0;
    };

    VriskEmailRegistrationPlugin();

    IEmailRegistrationController& Controller() { return *m_controller; }
    void SetController(IEmailRegistrationController& controller) { m_controller = &controller; } // not owned

    std::string_view AcquisitionSourceValue() const override { return "ZoltVriskMobile"; }
    int CountryOverAge() const override;
    const std::string& Email() const override { return m_email; }
    void SetEmail(std::string email) override;

    bool IsSubscribed() const { return m_isSubscribed && !IsBlank(m_email); }
    bool IsVerified() const override { return m_isVerified; }
    bool IsRewarded() const override { return m_isRewarded; }
    bool RewardPending() const { return m_isVerified && !m_isRewarded; }
    bool IsButtonVisible() const { return m_isAccessible && IsOverage() && !m_isRewarded; }
    static bool IsOverage();
    void MarkSubscribed();
    void MarkVerified();
    void MarkRewarded();
    // Gives the reward if it is pending. If the store can't give it, logs an error, and the reward stays pending.
    void GiveReward();

    SubscriptionReward DefaultReward() const;
    // Returns the reward for a player who already owns the default reward.
    SubscriptionReward FallbackReward() const;
    bool OwnsDefaultReward() const;
    const std::vector<std::string>& LanguageCultureIDs() const { return m_tuning.languageCultureIDs; }
    std::vector<std::string> GetPriorityCountryCodes() const;
    std::vector<std::string> GetNonPriorityCountryCodes() const;
    // Returns the country's name in the player's language, or in English if there is no such text.
    std::string GetCountryStringFromCode(const std::string& code) const;
    std::string GetLanguageStringFromCultureID(std::string cultureID) const;

private:
    void LoadEmail(Quovell::QVPropertyList& properties, bool isNewFile);
    void SaveEmail(Quovell::QVPropertyList& properties) const;

    void Event_GameDataUpdated(const GameData& gameData, GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnPlayerRewarded(const StoreEntry& entry);

    EmailRegistrationModule m_module{*this};
    IEmailRegistrationController* m_controller = &m_module;

    GameData_EmailRegistration m_tuning; // the newest settings that enable the newsletter
    bool m_isAccessible = false;

    std::string m_email;
    bool m_isSubscribed = false, m_isVerified = false, m_isRewarded = false;
};
