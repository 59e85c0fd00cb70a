#pragma once
#include "core/Engine.h"

// What the gift service is sent, and what it answers. The fields' names are the keys of their JSON.

struct GiftCodeActivityToJsonClass {
    std::string cp_open_id, gift_code;
    int app_id = 0;
    std::string signature; // empty while it is signed
    int platform_id = 0;
    std::int64_t event_time_client = 0; // Unix seconds

    DESCRIBE(GiftCodeActivityToJsonClass, void, cp_open_id, gift_code, app_id, signature, platform_id,
             event_time_client)
};

struct GiftCodeActivityCallbackClass {
    // None for a text without a whole number as its code.
    static std::optional<GiftCodeActivityCallbackClass> Read(std::string_view json);

    bool IsAccepted() const { return code == 0; }

    int code = 0;
    std::string data; // the list of rewards, as JSON once more
    std::string message;
};

struct GiftCodeActivityRewardClass {
    // Logs and passes over the entries without a whole id and a whole amount above 0.
    static std::vector<GiftCodeActivityRewardClass> ReadList(std::string_view jsonArray);

    int item_id = 0, num = 0;

    // Filled in when it is granted.
    std::string name; // the id of a text
    bool is_card = false;
};
using GiftCodeActivityCallbackClassList = std::vector<GiftCodeActivityRewardClass>;

// The publisher's way to sign a request.
namespace QelboCenterFun {

// The members of a JSON object as "a=1&b=text", sorted by key.
std::string SignSplicing(std::string_view json);
std::string ToBase64hmac(std::string_view text, std::string_view key);
inline std::string Sign(std::string_view json, std::string_view key) { return ToBase64hmac(SignSplicing(json), key); }
std::int64_t GetTimestamp();

}
