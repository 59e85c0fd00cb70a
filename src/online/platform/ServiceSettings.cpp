#include "online/platform/ServiceSettings.h"

namespace ServiceSettings {

Setting<Login> login("login", Login::Success, "how the publisher's login ends: Success, Error or Silent");
Setting<std::string> openId("open-id", "local", "the player's account with the publisher; a save belongs to one");
Setting<bool> hasExitDialog("has-exit-dialog", false,
                            "whether the publisher asks before quitting, in place of the game");

Setting<std::string> storePage("store-page", "https://store.zoltvrisk.invalid/", "where the game is updated");
Setting<std::string> registrationPage("registration-page", "https://registration.zoltvrisk.invalid/",
                                      "the game's public registration record");

}
