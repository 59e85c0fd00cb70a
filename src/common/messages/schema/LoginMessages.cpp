/*
 * Defines the field tables for both directions of the login. A LoginRequest can carry API hashes,
 * analytics details and a localisation request as nested messages, and a LoginResult brings back
 * the account, the cloud save, the live events and the configuration. Some rows exist in only one
 * of the two formats, binary or JSON, so the same struct is filled differently depending on the
 * format. Of these types, only LoginResult passes readsJson.
 */
#include "common/messages/schema/LoginMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;
// Stands where a row normally has its tag, so it is an int and not one of the rules that the line
// above brings in. A row with it has a name but no number of its own.
constexpr int jsonOnly = MessageField::jsonOnly;

// clang-format off: one line for each field
const MessageType APIHashes::s_type(0xB1CEC8D6, MessageFields<APIHashes>{
    {0, "GameServerAPIHash", &APIHashes::gameServerAPIHash},
}, MessageType::refusesLaterTags);

// The eight texts with tags 0 to 7 are required, although their members can be empty. Age and the
// two boost event texts may stay unset, and an unset age is 0.
const MessageType AnalyticsClientInfo::s_type(0xA2BCFF1F, MessageFields<AnalyticsClientInfo>{
    {0, "AccountId", &AnalyticsClientInfo::accountId, required},
    {1, "SessionId", &AnalyticsClientInfo::sessionId, required},
    {2, "Version", &AnalyticsClientInfo::version, required},
    {3, "Region", &AnalyticsClientInfo::region, required},
    {4, "Language", &AnalyticsClientInfo::language, required},
    {5, "DeviceType", &AnalyticsClientInfo::deviceType, required},
    {6, "DevicePlatform", &AnalyticsClientInfo::devicePlatform, required},
    {7, "Environment", &AnalyticsClientInfo::environment, required},
    {8, "Age", &AnalyticsClientInfo::age},
    {9, "BoostEventId", &AnalyticsClientInfo::boostEventId},
    {10, "BoostEventTitle", &AnalyticsClientInfo::boostEventTitle},
});

// LocalisationHash is text and the only required row. The other four are ints, including
// LocalisationAPIHash.
const MessageType LocalisationRequest::s_type(0xCA35700F, MessageFields<LocalisationRequest>{
    {0, "LocalisationHash", &LocalisationRequest::localisationHash, required},
    {1, "LocalisationLanguage", &LocalisationRequest::localisationLanguage},
    {2, "DefaultLocalisationLanguage", &LocalisationRequest::defaultLocalisationLanguage},
    {3, "DeviceLanguage", &LocalisationRequest::deviceLanguage},
    {4, "LocalisationAPIHash", &LocalisationRequest::localisationAPIHash},
});

const MessageType DeviceIdentifier::s_type(0x1C9077BF, MessageFields<DeviceIdentifier>{
    {0, "Provider", &DeviceIdentifier::provider, required},
    {1, "DeviceId", &DeviceIdentifier::deviceId, required},
});

const MessageType LoginRandomAccount::s_type(0x57C6FB21, MessageFields<LoginRandomAccount>{
    {0, "MinimumDate", &LoginRandomAccount::minimumDate},
    {1, "MaximumDate", &LoginRandomAccount::maximumDate},
    {2, "ArticlesLimit", &LoginRandomAccount::articlesLimit},
});

// Tag 3 is reserved: do not give it to a new field, and take 14 as the next free tag instead.
// DeviceId, Platform and Channel are jsonOnly and have no tag, so a binary request does not
// contain them. In the other direction, ApiHashes is required but also binaryOnly, so a JSON
// request does without it. The two rules are flags and are joined with a bar.
const MessageType LoginRequest::s_type(0x38CD7706, MessageFields<LoginRequest>{
    {0, "AccountId", &LoginRequest::accountId},
    {1, "AppleAccountId", &LoginRequest::appleAccountId},
    {2, "GoogleGamesAccountId", &LoginRequest::googleGamesAccountId},
    MessageField::Reserved(3),
    {jsonOnly, "DeviceId", &LoginRequest::deviceId},
    {4, "ApiHashes", &LoginRequest::apiHashes, required | binaryOnly},
    {5, "AnalyticsClientInfo", &LoginRequest::analyticsClientInfo},
    {6, "BlockNewAccountCreation", &LoginRequest::blockNewAccountCreation, binaryOnly},
    {7, "UserIso2CountryCode", &LoginRequest::userIso2CountryCode},
    {8, "GameDataHash", &LoginRequest::gameDataHash},
    {9, "GameDataIdentifier", &LoginRequest::gameDataIdentifier},
    {10, "ExperimentGroupId", &LoginRequest::experimentGroupId},
    {11, "LocalisationRequest", &LoginRequest::localisationRequest, binaryOnly},
    {12, "UserUnderageInRegion", &LoginRequest::userUnderageInRegion, binaryOnly},
    {13, "AccessToken", &LoginRequest::accessToken},
    {jsonOnly, "Platform", &LoginRequest::platform},
    {jsonOnly, "Channel", &LoginRequest::channel},
});

// GameData and Localisations are binaryOnly, so after a JSON login these members are still empty.
// ClientDataVersion is the reverse: it has no tag, and stays 0 after a binary login. No row is
// required, so an answer may contain, for example, only Err. Events is lenient, as are the effects
// inside each Event.
const MessageType LoginResult::s_type(0xAF4158C6, MessageFields<LoginResult>{
    {0, "Err", &LoginResult::err},
    {1, "AccountId", &LoginResult::accountId},
    {2, "AccessToken", &LoginResult::accessToken},
    {3, "SaveState", &LoginResult::saveState},
    {4, "LastSynced", &LoginResult::lastSynced},
    {5, "Banned", &LoginResult::banned},
    {6, "End", &LoginResult::end},
    {7, "Reason", &LoginResult::reason},
    {8, "AccessTokenExpiryTimeSeconds", &LoginResult::accessTokenExpiryTimeSeconds},
    {9, "BlockedAccountCreation", &LoginResult::blockedAccountCreation},
    {10, "Events", &LoginResult::events, lenient},
    {11, "ServerTime", &LoginResult::serverTime},
    {12, "GameData", &LoginResult::gameData, binaryOnly},
    {13, "ExperimentGroupName", &LoginResult::experimentGroupName},
    {14, "ExperimentGroupId", &LoginResult::experimentGroupId},
    {15, "Localisations", &LoginResult::localisations, binaryOnly},
    {16, "IsPayingUser", &LoginResult::isPayingUser},
    {17, "ServerAnalyticsId", &LoginResult::serverAnalyticsId},
    {18, "EnforceServerSave", &LoginResult::enforceServerSave},
    {jsonOnly, "ClientDataVersion", &LoginResult::clientDataVersion},
}, MessageType::readsJson);
// clang-format on

}
