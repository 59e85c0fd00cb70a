#include "services/tuning/PayloadNetworkMessage.h"
#include "common/messages/MessageType.h"
#include "common/messages/NetworkMessageUtils.h"
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/schema/ZoneMessages.h"
#include "services/tuning/CharacterSections.h"
#include "services/tuning/EconomySections.h"
#include "services/tuning/FeatureSections.h"
#include "services/tuning/ZoneSections.h"
#include <stdexcept>

using namespace GameServerAPI;

template <class Message, class Section> std::string PayloadNetworkMessage<Message, Section>::GetIdentifier() const {
    return std::to_string(Message::s_type.Id());
}

template <class Message, class Section>
void PayloadNetworkMessage<Message, Section>::UpdateData(const AnyMessage& data) {
    const Message* message = data.As<Message>();
    if (!message) throw std::invalid_argument("Section " + GetIdentifier() + " was given another section's message.");
    Section& section = static_cast<Section&>(*this);
    if constexpr (std::derived_from<Section, Message>) static_cast<Message&>(section) = *message;
    else NetworkMessageUtils::CopyNetworkDataToObjectInstance(section, *message);
    if constexpr (requires { section.Derive(*message); }) section.Derive(*message);
}

template struct PayloadNetworkMessage<GameDataAdvertisements, GameData_Advertisements>;
template struct PayloadNetworkMessage<GameDataAnalytics, GameData_Analytics>;
template struct PayloadNetworkMessage<GameDataBosses, GameData_Bosses>;
template struct PayloadNetworkMessage<GameDataCharacterUpgrades, GameData_CharacterUpgrades>;
template struct PayloadNetworkMessage<GameDataCharacters, GameData_Characters>;
template struct PayloadNetworkMessage<GameDataCloudSave, GameData_CloudSave>;
template struct PayloadNetworkMessage<GameDataCrossPromotionDialog, GameData_CrossPromotionDialog>;
template struct PayloadNetworkMessage<GameDataDailyRewards, GameData_DailyRewards>;
template struct PayloadNetworkMessage<GameDataDayNightCycle, GameData_DayNightCycle>;
template struct PayloadNetworkMessage<GameDataEmailRegistration, GameData_EmailRegistration>;
template struct PayloadNetworkMessage<GameDataFreeRingsAd, GameData_FreeRingsAd>;
template struct PayloadNetworkMessage<GameDataFriendScoreHUD, GameData_FriendScoreHUD>;
template struct PayloadNetworkMessage<GameDataMissions, GameData_Missions>;
template struct PayloadNetworkMessage<GameDataMunchor, GameData_Munchor>;
template struct PayloadNetworkMessage<GameDataNewsfeed, GameData_Newsfeed>;
template struct PayloadNetworkMessage<GameDataOfferwall, GameData_Offerwall>;
template struct PayloadNetworkMessage<GameDataOneOffPromo, GameData_OneOffPromo>;
template struct PayloadNetworkMessage<GameDataRateMeDialog, GameData_RateMeDialog>;
template struct PayloadNetworkMessage<GameDataResourceConstraints, GameData_ResourceConstraints>;
template struct PayloadNetworkMessage<GameDataRevive, GameData_Revive>;
template struct PayloadNetworkMessage<GameDataRewardedVideos, GameData_RewardedVideos>;
template struct PayloadNetworkMessage<GameDataRunSummary, GameData_RunSummary>;
template struct PayloadNetworkMessage<GameDataSpringSection, GameData_SpringSection>;
template struct PayloadNetworkMessage<GameDataStarterPack, GameData_StarterPack>;
template struct PayloadNetworkMessage<GameDataStoreSection, GameData_StoreSection>;
template struct PayloadNetworkMessage<GameDataTumblink, GameData_Tumblink>;
template struct PayloadNetworkMessage<GameDataUpgradeScreen, GameData_UpgradeScreen>;
template struct PayloadNetworkMessage<GameDataWheelOfFortune, GameData_WheelOfFortune>;
template struct PayloadNetworkMessage<GameDataZone, GameData_Zone>;
