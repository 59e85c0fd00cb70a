#include "menus/giftcodes/GiftCodeRecords.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Crypto.h"
#include "engine/text/Date.h"
#include "engine/text/Numbers.h"
#include <fmt/ranges.h>

namespace {

// Returns a JSON string without its quotes, and any other value as JSON text.
std::string Plain(const IJsonObject* node) {
    if (const auto* text = dynamic_cast<const JSONString*>(node)) return text->GetValue();
    std::string json;
    Quovell::EncodeNode(node, json);
    return json;
}

// Reads a whole number. Accepts a string such as "12", because the service sends numbers as strings.
std::optional<int> WholeNumber(const JSONHashtable* object, std::string_view key) {
    return object ? ParseNumber<int>(Plain(object->Get(key))) : std::nullopt;
}

}

std::optional<GiftCodeActivityCallbackClass> GiftCodeActivityCallbackClass::Read(std::string_view json) {
    const JSONTree<JSONHashtable> reply = JSONSerializer::DecodeObject(json);
    const std::optional<int> code = WholeNumber(reply.get(), "code");
    if (!code) return {};
    return GiftCodeActivityCallbackClass{*code, Plain(reply->Get("data")), reply->GetString("message")};
}

GiftCodeActivityCallbackClassList GiftCodeActivityRewardClass::ReadList(std::string_view jsonArray) {
    GiftCodeActivityCallbackClassList rewards;
    const JSONTree<JSONArray> list = JSONSerializer::Decode(jsonArray).As<JSONArray>();
    if (!list) QVOutput::LogError("The rewards of a gift are no list.");
    for (int i = 0; list && i < list->Count(); ++i) {
        const auto* entry = dynamic_cast<const JSONHashtable*>((*list)[i]);
        const std::optional<int> id = WholeNumber(entry, "item_id"), amount = WholeNumber(entry, "num");
        if (id && amount > 0) rewards.push_back({*id, *amount});
        else QVOutput::LogError("Reward {} of a gift lacks an item or an amount.", i + 1);
    }
    return rewards;
}

std::string QelboCenterFun::SignSplicing(std::string_view json) {
    std::map<std::string, std::string> sorted;
    if (const JSONTree<JSONHashtable> object = JSONSerializer::DecodeObject(json))
        for (const auto& [key, value] : *object)
            if (!key.empty() && key != "sign" && key != "sign_type") sorted[key] = key + "=" + Plain(value.get());
    return fmt::to_string(fmt::join(std::views::values(sorted), "&"));
}

std::string QelboCenterFun::ToBase64hmac(std::string_view text, std::string_view key) {
    return Crypto::ToBase64(Crypto::HmacSha1(key, text));
}

std::int64_t QelboCenterFun::GetTimestamp() { return DateTime::UtcNow().UnixSeconds(); }
