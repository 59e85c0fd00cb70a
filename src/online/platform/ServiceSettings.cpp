/*
 * Defines the program's settings for login, adverts and web pages, each with a name, a default and
 * a help text. PublisherSdk reads its settings anew at each call, so a change to the login outcome
 * counts from the next ShowLogin.
 */
#include "online/platform/ServiceSettings.h"

namespace ServiceSettings {

Setting<Login> login("login", Login::Success, "how the publisher's login ends: Success, Error or Silent");
Setting<std::string> openId("open-id", "local", "the player's account with the publisher; a save belongs to one");
Setting<bool> hasExitDialog("has-exit-dialog", false,
                            "whether the publisher asks before quitting, in place of the game");

Setting<bool> rewardedReady("rewarded-ready", true, "whether a rewarded video can be shown");
Setting<VideoAnswer> rewardedAnswer("rewarded-answer", VideoAnswer::Ask,
                                    "how a rewarded video ends: Ask (Watched without a window), Watched or Aborted");

Setting<std::string> storePage("store-page", "https://store.zoltvrisk.invalid/", "where the game is updated");
// The name of a document is appended to this without a separator, so another value needs its
// closing slash too.
Setting<std::string> documentsPage("documents-page", "https://legal.zoltvrisk.invalid/",
                                   "where the publisher's legal documents lie");
Setting<std::string> registrationPage("registration-page", "https://registration.zoltvrisk.invalid/",
                                      "the game's public registration record");

}
