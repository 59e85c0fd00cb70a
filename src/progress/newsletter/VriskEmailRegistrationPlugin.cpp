#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "common/messages/Iso2CountryCode.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "core/properties/QVPropertyStore.h"
#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include "progress/characters/CharacterState.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/tuning/GameData.h"

using GameServerAPI::Iso2CountryCode;
using Plugin = VriskEmailRegistrationPlugin;

namespace {

constexpr std::string_view subscribedProperty = "IsEmailRegistrationSubscribed",
                           verifiedProperty = "IsEmailRegVerified", rewardedProperty = "IsEmailRegistrationRewarded";
constexpr std::string_view addressProperty = "EmailRegAddress";
constexpr std::string_view cardsStoreEntry = "Email Registration Cards Award";

Plugin::SubscriptionReward RewardOf(bool isCards, const std::string& character, std::string_view storeID,
                                    int quantity) {
    return {isCards, isCards ? character : "", StoreContent::FormatIdentifier(isCards ? cardsStoreEntry : storeID),
            quantity};
}

// All rewards that consist of cards share one store entry, so first set its character and number of cards.
void Give(const Plugin::SubscriptionReward& reward) {
    StoreEntry* entry = StoreContent::GetStoreEntry(reward.RewardStoreID);
    if (!entry) return;
    if (reward.IsCharacterCardReward) {
        if (IsBlank(reward.CardCharacterID)) return;
        entry->m_type = StoreEntryType::CharacterCards;
        entry->m_character = reward.CardCharacterID;
        entry->m_awards.m_baseCharacterCards = entry->m_awards.m_playerCharacterCards = reward.RewardQuantity;
    }
    StorePurchases::RequestReward(entry->m_identifier, reward.IsCharacterCardReward ? 1 : reward.RewardQuantity,
                                  RewardReason::EmailRegistrationReward, StorePurchases::ShowDialog::Yes,
                                  "EmailRegReward");
}

void Mark(bool& step, std::string_view property) {
    step = true;
    PropertyStore::Store(property, true);
    PropertyStore::SaveDelayed();
}

}

Plugin::VriskEmailRegistrationPlugin() {
    LoadEvent::RegisterRoot(this, &Plugin::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Plugin::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("OnPlayerRewarded", this, &Plugin::Event_OnPlayerRewarded);
    QVPropertyStore::AddLoadHandler(Bind<&Plugin::LoadEmail>(this), /*callIfLoaded=*/true);
    QVPropertyStore::AddSaveHandler(Bind<&Plugin::SaveEmail>(this));
}

int Plugin::CountryOverAge() const {
    return VriskLegalPlugin::NotNull() ? VriskLegalPlugin::AgeRequirement() : std::numeric_limits<int>::max();
}

bool Plugin::IsOverage() { return VriskLegalPlugin::AccessGranted() && !VriskLegalPlugin::RestrictedAgeMode(); }

void Plugin::SetEmail(std::string email) {
    m_email = std::move(email);
    QVPropertyStore::SaveDelayed();
}

void Plugin::LoadEmail(Quovell::QVPropertyList& properties, bool) {
    if (IsBlank(m_email)) m_email = properties.AsString(addressProperty);
}

void Plugin::SaveEmail(Quovell::QVPropertyList& properties) const {
    if (IsBlank(m_email)) properties.RemoveProperty(addressProperty);
    else properties.AddProperty(addressProperty, m_email);
}

void Plugin::MarkSubscribed() { Mark(m_isSubscribed, subscribedProperty); }
void Plugin::MarkVerified() { Mark(m_isVerified, verifiedProperty); }
void Plugin::MarkRewarded() { Mark(m_isRewarded, rewardedProperty); }

void Plugin::GiveReward() {
    if (!RewardPending()) return;
    const SubscriptionReward reward = OwnsDefaultReward() ? FallbackReward() : DefaultReward();
    Give(reward);
    if (RewardPending()) QVOutput::LogError("The newsletter's reward \"{}\" cannot be given.", reward.RewardStoreID);
}

void Plugin::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_isSubscribed = properties.GetBool(subscribedProperty);
    m_isVerified = properties.GetBool(verifiedProperty);
    m_isRewarded = properties.GetBool(rewardedProperty);
}

void Plugin::Event_OnPlayerRewarded(const StoreEntry& entry) {
    if (!m_tuning.allowAccess) return;
    if (entry.m_identifier == DefaultReward().RewardStoreID || entry.m_identifier == FallbackReward().RewardStoreID)
        MarkRewarded();
}

void Plugin::Event_GameDataUpdated(const GameData& gameData, GameDataTypes) {
    m_isAccessible = gameData.EmailRegistration().allowAccess;
    if (m_isAccessible) m_tuning = gameData.EmailRegistration();
}

Plugin::SubscriptionReward Plugin::DefaultReward() const {
    return RewardOf(m_tuning.defaultRewardIsCards, m_tuning.defaultRewardCharacter, m_tuning.defaultRewardID,
                    m_tuning.defaultRewardQuantity);
}

Plugin::SubscriptionReward Plugin::FallbackReward() const {
    return RewardOf(m_tuning.fallbackRewardIsCards, m_tuning.fallbackRewardCharacter, m_tuning.fallbackRewardID,
                    m_tuning.fallbackRewardQuantity);
}

bool Plugin::OwnsDefaultReward() const {
    const SubscriptionReward reward = DefaultReward();
    if (reward.IsCharacterCardReward) return CharacterState::CharacterUnlocked(reward.CardCharacterID);
    const StoreEntry* entry = StoreContent::GetStoreEntry(reward.RewardStoreID);
    return entry && !StoreUtils::IsStorePurchaseRequired(*entry);
}

std::vector<std::string> Plugin::GetPriorityCountryCodes() const {
    std::vector<std::string> codes;
    for (const Iso2CountryCode country : m_tuning.priorityCountries) codes.emplace_back(NameOf(country));
    return codes;
}

std::vector<std::string> Plugin::GetNonPriorityCountryCodes() const {
    std::vector<std::string> codes;
    for (const auto& member : EnumerationOf<Iso2CountryCode>().Members()) {
        const auto country = Iso2CountryCode(member.value);
        if (!std::ranges::count(m_tuning.priorityCountries, country) &&
            !std::ranges::count(m_tuning.excludedCountries, country))
            codes.emplace_back(member.name);
    }
    return codes;
}

std::string Plugin::GetCountryStringFromCode(const std::string& code) const {
    if (code.empty()) return {};
    const std::string& name = StringTable::GetString(m_tuning.countryLocalisationPrefix + ToUpper(code));
    return name.empty() ? Device::CountryName(code) : name;
}

std::string Plugin::GetLanguageStringFromCultureID(std::string cultureID) const {
    if (cultureID.empty()) return {};
    std::ranges::replace(cultureID, '-', '_');
    const std::string& name = StringTable::GetString(m_tuning.languageLocalisationPrefix + ToUpper(cultureID));
    return name.empty() ? Device::LanguageName(cultureID.substr(0, 2)) : name;
}
