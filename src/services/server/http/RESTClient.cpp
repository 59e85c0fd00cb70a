/*
 * Signs requests to the game server and sends them through HTTPRequestBehaviour. PostSignedJson
 * turns the callback interface into a routine that can be awaited. The signature is a hash of the
 * salt followed by the request's text, and the home server computes the same hash to check it.
 */
#include "services/server/http/RESTClient.h"
#include "engine/io/Crypto.h"
#include "engine/text/Date.h"
#include "engine/text/Unicode.h"
#include "services/platform/ServiceSettings.h"

namespace {

using Http = HTTPRequestBehaviour;

// Wraps the callback in the same kind again, because the kind determines the headers and how the
// reply is prepared.
Http::ResponseCallback WithoutDataIfUnauthorized(const Http::ResponseCallback& callback) {
    const auto wrap = []<class Kind>(const Kind& inner) -> Http::ResponseCallback {
        return Kind{[inner](Http::Status status, const auto* data) {
            inner(status, status == Http::Status::Unauthorized ? nullptr : data);
        }};
    };
    return std::visit(wrap, callback);
}

}

RoutineOf<RESTClient::TextReply> RESTClient::PostSignedJson(std::string uri, std::string request) {
    // Computed before `request` is moved into the body.
    std::string signature = Signature(request);
    // Shared with the callback, which can still run after this routine has been destroyed. The
    // text is copied, because the data are valid only during the call.
    const auto reply = std::make_shared<std::optional<TextReply>>();
    const auto keep = [reply](Status status, const std::string* data) { reply->emplace(status, data ? *data : ""); };
    PostWithAuthorization(std::move(uri), Http::Body::Json(std::move(request)), Http::JSONTextResponseCallback{keep},
                          timeoutSeconds, std::move(signature));
    co_await Until([&] { return reply->has_value(); });
    co_return std::move(**reply);
}

std::string RESTClient::Signature(std::string_view text) {
    return GetMD5Hash(std::string(ServiceSettings::serverSalt()).append(text));
}

std::string RESTClient::GetMD5Hash(std::string_view source) {
    // The parameter must be unsigned: as a signed `char`, a byte from 128 up would be negative and
    // pass as ASCII.
    const bool isAscii = std::ranges::all_of(source, [](unsigned char byte) { return byte < 128; });
    return isAscii ? Crypto::Md5Hex(source) : Crypto::Md5Hex(ToAscii(source));
}

void RESTClient::GetWithAuthorization(std::string uri, Http::ResponseCallback callback) {
    Http::Get(std::move(uri), WithoutDataIfUnauthorized(callback), AccessToken());
}

// The key goes into the header "s". PostSignedJson passes a signature there instead of the access
// token.
void RESTClient::PostWithAuthorization(std::string uri, Http::Body body, Http::ResponseCallback callback, float timeout,
                                       Http::Token key) {
    Http::Post(std::move(uri), std::move(body), WithoutDataIfUnauthorized(callback), timeout, std::move(key));
}

std::int64_t RESTClient::EpochTime() { return DateTime::UtcNow().UnixMilliseconds(); }
