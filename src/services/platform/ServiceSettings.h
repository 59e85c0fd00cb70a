#pragma once
#include "core/Engine.h"

// Settings that simulate the world outside the program. With the defaults, the game needs no network, display or
// player. To change one, use `--set login=Error`, or in a test `ServiceSettings::login.Set(...)`.
namespace ServiceSettings {

ENUMERATION(Login, Success, Error, Silent)
ENUMERATION(VideoAnswer, Ask, Watched, Aborted)

// How a login with the publisher's simulated SDK ends: Success, Error, or Silent if the SDK never answers.
extern Setting<Login> login;
extern Setting<std::string> openId;
extern Setting<bool> hasExitDialog;
extern Setting<std::string> appId, platformId, channelId, appKey;
extern Setting<bool> sdkDebugLog;
extern Setting<std::string> giftService, attributionKey, attributionAppId;

// How the simulated consent form ends. With Ask, the player decides.
ENUMERATION(ConsentAnswer, Ask, Accepted, Refused, Error, Silent)
extern Setting<bool> consentPlatform;
extern Setting<int> consentStatus;
extern Setting<ConsentAnswer> consentAnswer;
extern Setting<std::vector<int>> refusedPermissions;

// Address of the game server, and the secret with which requests to the server are signed
extern Setting<std::string> gameServer, serverSalt;
extern Setting<bool> homeEvents;

// Address of the newsletter's service
extern Setting<std::string> newsletter;

// Set this to false to simulate that no rewarded video is available.
extern Setting<bool> rewardedReady;
extern Setting<VideoAnswer> rewardedAnswer;
extern Setting<bool> interstitialReady, advertCards;
extern Setting<Vector2> bannerSize;
extern Setting<std::string> offerwallKey;

// Address of the service that advertises the publisher's other games
extern Setting<std::string> crossPromotion;

// Address to which analytics events are posted. If it is empty, no events are posted.
extern Setting<std::string> analytics;
extern Setting<bool> analyticsToFile;

// Web pages that the game opens
extern Setting<std::string> storePage, registrationPage, documentsPage;

}
