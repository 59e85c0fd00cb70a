/*
 * Holds the data of one login: the request that the game fills in, the messages nested in it, and
 * the server's result. The result owns the events and the configuration by value, so they live as
 * long as the LoginResult does. Absent texts and nested messages are empty optionals, but an
 * absent number is 0.
 */
#pragma once
#include "common/messages/schema/AccountMessages.h"
#include "common/messages/schema/EventMessages.h"
#include "common/messages/schema/GameDataMessages.h"

// Messages for the login. The game leaves most fields of the LoginRequest empty: it only sends account, device,
// platform and channel.
namespace GameServerAPI {

struct APIHashes {
    int gameServerAPIHash = 0;
    static const MessageType s_type;
};

struct AnalyticsClientInfo {
    std::optional<std::string> accountId, sessionId, version, region, language, deviceType, devicePlatform, environment;
    int age = 0;
    std::optional<std::string> boostEventId, boostEventTitle;
    static const MessageType s_type;
};

struct LocalisationRequest {
    std::optional<std::string> localisationHash;
    // Four ints, unlike localisationHash, which is text. The two hashes cannot be compared with
    // each other.
    int localisationLanguage = 0, defaultLocalisationLanguage = 0, deviceLanguage = 0, localisationAPIHash = 0;
    static const MessageType s_type;
};

struct DeviceIdentifier {
    std::optional<std::string> provider, deviceId;
    static const MessageType s_type;
};

struct LoginRandomAccount {
    std::int64_t minimumDate = 0, maximumDate = 0;
    int articlesLimit = 0;
    static const MessageType s_type;
};

struct LoginRequest {
    // Members are grouped by type here, not by tag. The table in LoginMessages.cpp sets the tags,
    // so this order can differ from it.
    std::optional<std::string> accountId, appleAccountId, googleGamesAccountId, deviceId;
    std::optional<APIHashes> apiHashes;
    std::optional<AnalyticsClientInfo> analyticsClientInfo;
    bool blockNewAccountCreation = false;
    std::optional<std::string> userIso2CountryCode;
    int gameDataHash = 0;
    std::optional<std::string> gameDataIdentifier, experimentGroupId;
    std::optional<LocalisationRequest> localisationRequest;
    bool userUnderageInRegion = false;
    std::optional<std::string> accessToken, platform, channel;
    static const MessageType s_type;
};

// The server's answer to a login. Dates are Unix times in seconds.
struct LoginResult {
    std::optional<ServerError> err;
    std::optional<std::string> accountId, accessToken;
    std::optional<std::string> saveState; // the cloud's copy of the save
    std::int64_t lastSynced = 0;
    bool banned = false;
    std::int64_t end = 0;
    std::optional<std::string> reason;
    // A float counts whole seconds exactly only up to 16777216, about 194 days. A Unix time such
    // as 1700000000 would be rounded to a multiple of 128.
    float accessTokenExpiryTimeSeconds = 0;
    bool blockedAccountCreation = false;
    MessageList<Event> events;
    std::int64_t serverTime = 0;
    std::optional<GameData> gameData;
    std::optional<std::string> experimentGroupName, experimentGroupId;
    // Raw bytes, not a list of texts, so they have to be decoded before use.
    OptionalList<std::uint8_t> localisations;
    bool isPayingUser = false;
    std::optional<std::string> serverAnalyticsId;
    bool enforceServerSave = false;
    std::int64_t clientDataVersion = 0;
    static const MessageType s_type;
};

}
