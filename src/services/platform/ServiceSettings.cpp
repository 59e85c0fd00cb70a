/*
 * Defines the settings that control the simulated services and the addresses of real ones, each
 * with a name, a default and a help text. Other code reads a setting by calling it, as
 * PublisherSdk does with login(). With the defaults, the login succeeds, there is no consent
 * platform, and the game server and the receiver of analytics are inside the program.
 */
#include "services/platform/ServiceSettings.h"
#include "services/analytics/AnalyticsSettings.h"
#include "services/server/home/HomeServer.h"

namespace ServiceSettings {

// With Silent, PublisherSdk::ShowLogin calls neither loginSuccess nor loginError, so the game gets
// no sign that the login has ended.
Setting<Login> login("login", Login::Success, "how the publisher's login ends: Success, Error or Silent");
Setting<std::string> openId("open-id", "local", "the player's id with the publisher; each id has its own save");
// If this is on, PublisherSdk::ShowExitDialog still only records the call; the game quits through
// RequestExit.
Setting<bool> hasExitDialog("has-exit-dialog", false,
                            "whether the publisher's dialog asks before quitting, instead of the game's");
// Stored as text, but PublisherSdk requires that this id and the platform's contain only digits:
// "1" keeps the rule, "1a" breaks it.
Setting<std::string> appId("app-id", "1", "the game's number with the publisher");
Setting<std::string> platformId("platform-id", "1", "the platform's number with the publisher");
Setting<std::string> channelId("channel-id", "1", "the number of the store from which the game was installed");
// Reaches the game through PublisherSdk::AppKey and must not appear in a log.
Setting<std::string> appKey("app-key", "", "the key that signs requests with gift codes");
Setting<bool> sdkDebugLog("sdk-debug-log", false, "whether the publisher's SDK writes into the log");
// The default lies in the reserved domain .invalid, which never leads to a real server.
Setting<std::string> giftService("gift-service", "https://gifts.zoltvrisk.invalid",
                                 "the https address that checks gift codes; by default, the program refuses all codes");
Setting<std::string> attributionKey("attribution-key", "", "the developer's key with the attribution service");
Setting<std::string> attributionAppId("attribution-app-id", "", "the game's id with the attribution service");

// Belongs together with the next two settings: this one says whether a consent platform exists,
// consent-status whether it requires consent, and consent-answer how its form ends.
Setting<bool> consentPlatform("consent-platform", false,
                              "whether the device has a consent platform, which asks about personalised adverts");
// The type doesn't limit the number, so take care to set only 0, 1 or 2.
Setting<int> consentStatus("consent-status", 0,
                           "whether the consent platform requires consent: 0 unknown, 1 not required, 2 required");
Setting<ConsentAnswer> consentAnswer(
    "consent-answer", ConsentAnswer::Ask,
    "how the consent platform's form ends: Ask (Accepted without a window), Accepted, Refused, Error or Silent");
// By default the list is empty and the player refuses nothing; a list with only 9 refuses just the
// storage.
Setting<std::vector<int>>
    refusedPermissions("refused-permissions", {},
                       "the numbers of the permissions that the player refuses; 9 is the storage");

// Empty doesn't mean the default: it leaves the game without a server, while the default uses the
// one inside the program.
Setting<std::string>
    gameServer("game-server", std::string(HomeServer::address),
               "the game server's https address; by default, the server inside the program; empty for none");
Setting<std::string> serverSalt("server-salt", "house", "the secret with which requests to the game server are signed");
// Concerns only the server inside the program, so it says nothing about the events of another
// server set in game-server.
Setting<bool> homeEvents("home-events", true, "whether the server inside the program lists live events");

Setting<std::string> newsletter("newsletter", "", "the https address of the newsletter's service; empty for none");

Setting<bool> rewardedReady("rewarded-ready", true, "whether a rewarded video can be shown");
// Separate from rewarded-ready: that setting decides whether a video can be shown at all, this one
// how it ends.
Setting<VideoAnswer> rewardedAnswer("rewarded-answer", VideoAnswer::Ask,
                                    "how a rewarded video ends: Ask (Watched without a window), Watched or Aborted");
Setting<bool> interstitialReady("interstitial-ready", false, "whether an interstitial can be shown");
Setting<bool> advertCards("advert-cards", false, "whether the cards in place of adverts also appear without a window");
Setting<Vector2> bannerSize("banner-size", {0, 0}, "the size of the banner advert in pixels; 0,0 for none");
Setting<std::string> offerwallKey("offerwall-key", "480672915306", "the key for the offerwall's service");

Setting<std::string> crossPromotion("cross-promotion", "",
                                    "the address of the service that lists adverts for other games; empty for none");

// Empty doesn't turn the events off but sends them into a file; it is the default that drops them.
Setting<std::string> analytics("analytics", std::string(AnalyticsSettings::localReceiver),
                               "the https address that gets the analytics events; by default, the program drops them; "
                               "if empty, they go into a file");
Setting<bool> analyticsToFile("analytics-to-file", false,
                              "writes analytics events to telemetry_events.log in the data folder instead");

Setting<std::string> storePage("store-page", "https://store.zoltvrisk.invalid/",
                               "the web page on which the game can be updated");
Setting<std::string> documentsPage("documents-page", "https://legal.zoltvrisk.invalid/",
                                   "the web page with the publisher's legal documents");
Setting<std::string> registrationPage("registration-page", "https://registration.zoltvrisk.invalid/",
                                      "the game's public registration record");

}
