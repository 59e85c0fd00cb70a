#pragma once
#include "core/Engine.h"

// A request to the gift service, sent as JSON. The fields have the names of the JSON keys.
struct GiftCodeActivityToJsonClass {
    std::string cp_open_id, gift_code;
    int app_id = 0;
    std::string signature; // leave empty while calculating the signature
    int platform_id = 0;
    std::int64_t event_time_client = 0; // Unix seconds

    DESCRIBE(GiftCodeActivityToJsonClass, void, cp_open_id, gift_code, app_id, signature, platform_id,
             event_time_client)
};

// The gift service's reply to a request.
struct GiftCodeActivityCallbackClass {
    // Returns nothing unless the JSON has a whole number as "code".
    static std::optional<GiftCodeActivityCallbackClass> Read(std::string_view json);

    bool IsAccepted() const { return code == 0; }

    int code = 0;
    std::string data; // the list of rewards, as JSON text
    std::string message;
};

struct GiftCodeActivityRewardClass {
    // Logs and skips entries without a valid item id, or with an amount below 1.
    static std::vector<GiftCodeActivityRewardClass> ReadList(std::string_view jsonArray);

    int item_id = 0, num = 0;

    // `name` and `is_card` are set when the game grants the reward.
    std::string name; // text id of the item's name
    bool is_card = false;
};
using GiftCodeActivityCallbackClassList = std::vector<GiftCodeActivityRewardClass>;

// Signs requests in the way that the publisher requires.
namespace QelboCenterFun {

// Returns the members of a JSON object as "a=1&b=text", sorted by key.
std::string SignSplicing(std::string_view json);
std::string ToBase64hmac(std::string_view text, std::string_view key);
inline std::string Sign(std::string_view json, std::string_view key) { return ToBase64hmac(SignSplicing(json), key); }
std::int64_t GetTimestamp();

}
