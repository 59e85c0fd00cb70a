#include "online/platform/ServiceSettings.h"
#include "online/platform/LocalHosts.h"

namespace ServiceSettings {

Setting<Login> login("login", Login::Success, "how the publisher's login ends: Success, Error or Silent");
Setting<std::string> openId("openId", "local", "the player's account with the publisher; a save belongs to one");
Setting<bool> hasExitDialog("hasExitDialog", false, "whether the publisher asks before quitting, in place of the game");
Setting<int> notchHeight("notchHeight", 0, "the notch that the publisher's SDK reports, in pixels");

Setting<std::string> contentNetwork("contentNetwork", std::string(LocalHosts::contentNetwork),
                                    "where the bundles of live events lie");
Setting<std::string> timeHost("timeHost", std::string(LocalHosts::timeHost),
                              "whose DATE header sets the trusted clock");
Setting<std::string> storePage("storePage", "https://store.zoltvrisk.invalid/", "where the game is updated");
Setting<std::string> registrationPage("registrationPage", "https://registration.zoltvrisk.invalid/",
                                      "the game's public registration record");

}
