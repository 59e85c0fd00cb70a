#pragma once
#include "menus/giftcodes/GiftCodeRecords.h"

// Talks to the publisher's gift service. A request outlives the dialog that made it, and is answered exactly once.
// Neither what is sent nor what comes back is logged: a code is as good as what it buys.
namespace QZHttpRequestUtil {

// Whether the service has accepted the request, and its reply; that is empty if none has come that could be read.
using Reply = Callback<void(bool succeeded, const std::string& reply)>;

inline constexpr std::string_view verify_new = "/v2/gift/verify_new";
// Inside the program, where every code is refused.
inline constexpr std::string_view localService = "https://gifts.zoltvrisk.invalid";

const std::string& ServerUrl();
void RequestGiftCodeVerifyNew(std::string giftCode, Reply callback);
// Those of this player, in his save: the game was closed before their answer came, or none has come.
std::vector<std::string> UnansweredGiftCodes();
void RequestHttpPost(Reply callback, std::string_view path, std::string body);

// The list under that key of a JSON object.
GiftCodeActivityCallbackClassList GetGiftCodeActivityReward(std::string_view json, std::string_view key);

}
