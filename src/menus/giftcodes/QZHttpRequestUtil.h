#pragma once
#include "menus/giftcodes/GiftCodeRecords.h"

// Client of the publisher's gift service. Never log its requests and replies, because anybody who reads a gift code can
// redeem it.
namespace QZHttpRequestUtil {

// `succeeded` tells whether the service has accepted the request. `reply` is empty if there was no readable reply.
using Reply = Callback<void(bool succeeded, const std::string& reply)>;

inline constexpr std::string_view verify_new = "/v2/gift/verify_new";
// The program itself answers requests to this address, without a server, and refuses every gift code.
inline constexpr std::string_view localService = "https://gifts.zoltvrisk.invalid";

const std::string& ServerUrl();
// Asks the gift service to redeem the code. Without an answer, tries again up to twice, and calls the callback after
// each attempt. The returned routine ends with the last attempt.
Ref<Running> RequestGiftCodeVerifyNew(std::string giftCode, Reply callback);
Ref<Running> RequestHttpPost(Reply callback, std::string_view path, std::string body);

GiftCodeActivityCallbackClassList GetGiftCodeActivityReward(std::string_view json, std::string_view key);

}
