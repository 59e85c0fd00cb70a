#include "services/platform/ServiceSettings.h"
#include "services/analytics/AnalyticsSettings.h"
#include "services/server/home/HomeServer.h"

namespace ServiceSettings {

Setting<Login> login("login", Login::Success, "how the publisher's login ends: Success, Error or Silent");
Setting<std::string> openId("open-id", "local", "the player's account with the publisher; a save belongs to one");
Setting<bool> hasExitDialog("has-exit-dialog", false,
                            "whether the publisher asks before quitting, in place of the game");
Setting<std::string> appId("app-id", "1", "the game's number with the publisher");
Setting<std::string> platformId("platform-id", "1", "the platform's number with the publisher");
Setting<std::string> channelId("channel-id", "1", "the number of the store through which the game has come");
Setting<std::string> appKey("app-key", "", "the publisher's key, with which gift codes are signed");
Setting<bool> sdkDebugLog("sdk-debug-log", false, "whether the publisher's SDK writes into the log");
Setting<std::string> giftService("gift-service", "https://gifts.zoltvrisk.invalid",
                                 "who checks gift codes; the default is answered inside the program, and refuses all");
Setting<std::string> attributionKey("attribution-key", "", "the developer's key with the attribution service");
Setting<std::string> attributionAppId("attribution-app-id", "", "the game's id with the attribution service");

Setting<bool> consentPlatform("consent-platform", false,
                              "whether the device has a consent platform, which asks about personalised adverts");
Setting<int> consentStatus("consent-status", 0, "what it says of consent: 0 unknown, 1 not required, 2 required");
Setting<ConsentAnswer>
    consentAnswer("consent-answer", ConsentAnswer::Ask,
                  "how its form ends: Ask (Accepted without a window), Accepted, Refused, Error or Silent");
Setting<std::vector<int>>
    refusedPermissions("refused-permissions", {},
                       "the numbers of the permissions that the player refuses; 9 is the storage");

Setting<std::string> gameServer("game-server", std::string(HomeServer::address),
                                "the game server's https address; by default the one in the program, empty for none");
Setting<std::string> serverSalt("server-salt", "house", "the secret with which requests to the game server are signed");
Setting<bool> homeEvents("home-events", true, "whether the server in the program lists its calendar's live events");

Setting<std::string> newsletter("newsletter", "", "the https address of the newsletter's service; empty for none");

Setting<bool> rewardedReady("rewarded-ready", true, "whether a rewarded video can be shown");
Setting<VideoAnswer> rewardedAnswer("rewarded-answer", VideoAnswer::Ask,
                                    "how a rewarded video ends: Ask (Watched without a window), Watched or Aborted");
Setting<bool> interstitialReady("interstitial-ready", false, "whether an interstitial can be shown");
Setting<bool> advertCards("advert-cards", false, "whether the cards of videos and interstitials show without a window");
Setting<Vector2> bannerSize("banner-size", {0, 0}, "of the banner advert, in pixels; with 0,0 none ever comes");
Setting<std::string> offerwallKey("offerwall-key", "480672915306", "with which the offerwall connects to its service");

Setting<std::string> crossPromotion("cross-promotion", "",
                                    "the address of the service that advertises other games; without one none are");

Setting<std::string> analytics("analytics", std::string(AnalyticsSettings::localReceiver),
                               "the whole address to which analytics events are posted; the default is answered inside "
                               "the program; without one they go into a file");
Setting<bool> analyticsToFile("analytics-to-file", false,
                              "whether analytics events go into the data folder's telemetry_events.log instead");

Setting<std::string> storePage("store-page", "https://store.zoltvrisk.invalid/", "where the game is updated");
Setting<std::string> documentsPage("documents-page", "https://legal.zoltvrisk.invalid/",
                                   "where the publisher's legal documents lie");
Setting<std::string> registrationPage("registration-page", "https://registration.zoltvrisk.invalid/",
                                      "the game's public registration record");

}
