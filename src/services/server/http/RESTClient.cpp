#include "services/server/http/RESTClient.h"
#include "common/messages/MessageJson.h"
#include "core/json/JSONSerializer.h"
#include "engine/io/Crypto.h"
#include "engine/text/Date.h"
#include "engine/text/Unicode.h"
#include "services/platform/ServiceSettings.h"

namespace {

using Http = HTTPRequestBehaviour;

Http::ResponseCallback WithoutDataIfUnauthorized(const Http::ResponseCallback& callback) {
    const auto wrap = []<class Kind>(const Kind& inner) -> Http::ResponseCallback {
        return Kind{[inner](Http::Status status, const auto* data) {
            inner(status, status == Http::Status::Unauthorized ? nullptr : data);
        }};
    };
    return std::visit(wrap, callback);
}

}

void RESTClient::PostSignedJson(std::string uri, const MessageType& type, const void* request,
                                Http::JSONTextResponseCallback callback) {
    std::string text = JSONSerializer::Encode(MessageJson::EncodeJson(type, request).value());
    std::string signature = Signature(text);
    PostWithAuthorization(std::move(uri), Http::Body::Json(std::move(text)), std::move(callback), timeoutSeconds,
                          std::move(signature));
}

std::string RESTClient::Signature(std::string_view text) {
    return GetMD5Hash(std::string(ServiceSettings::serverSalt()).append(text));
}

std::string RESTClient::GetMD5Hash(std::string_view source) {
    const bool isAscii = std::ranges::all_of(source, [](unsigned char byte) { return byte < 128; });
    return isAscii ? Crypto::Md5Hex(source) : Crypto::Md5Hex(ToAscii(source));
}

void RESTClient::GetWithAuthorization(std::string uri, Http::ResponseCallback callback) {
    Http::Get(std::move(uri), WithoutDataIfUnauthorized(callback), AccessToken());
}

void RESTClient::PostWithAuthorization(std::string uri, Http::Body body, Http::ResponseCallback callback, float timeout,
                                       Http::Token key) {
    Http::Post(std::move(uri), std::move(body), WithoutDataIfUnauthorized(callback), timeout, std::move(key));
}

std::int64_t RESTClient::EpochTime() { return DateTime::UtcNow().UnixMilliseconds(); }
