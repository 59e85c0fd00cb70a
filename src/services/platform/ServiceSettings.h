#pragma once
#include "core/Engine.h"

// How the world outside the program behaves. With the defaults the game needs no network, display or person. Each is a
// setting of the program: `--set login=Error`, or in a test `ServiceSettings::login.Set(...)`.
namespace ServiceSettings {

ENUMERATION(Login, Success, Error, Silent)
ENUMERATION(VideoAnswer, Ask, Watched, Aborted)

// The publisher's SDK
extern Setting<Login> login;
extern Setting<std::string> openId;
extern Setting<bool> hasExitDialog;
extern Setting<std::string> appId, platformId, channelId, appKey;
extern Setting<bool> sdkDebugLog;
extern Setting<std::string> giftService, attributionKey, attributionAppId;

// Consent and permissions
ENUMERATION(ConsentAnswer, Ask, Accepted, Refused, Error, Silent)
extern Setting<bool> consentPlatform;
extern Setting<int> consentStatus;
extern Setting<ConsentAnswer> consentAnswer;
extern Setting<std::vector<int>> refusedPermissions;

// The game server
extern Setting<std::string> gameServer, serverSalt;
extern Setting<bool> homeEvents;

// The newsletter
extern Setting<std::string> newsletter;

// Adverts
extern Setting<bool> rewardedReady;
extern Setting<VideoAnswer> rewardedAnswer;
extern Setting<bool> interstitialReady, advertCards;
extern Setting<Vector2> bannerSize;
extern Setting<std::string> offerwallKey;

// The publisher's other games
extern Setting<std::string> crossPromotion;

// Analytics
extern Setting<std::string> analytics;
extern Setting<bool> analyticsToFile;

// Pages that the game opens
extern Setting<std::string> storePage, registrationPage, documentsPage;

}
