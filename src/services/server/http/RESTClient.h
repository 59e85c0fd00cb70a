#pragma once
#include "common/messages/MessageCodec.h"
#include "engine/base/BackgroundWork.h"
#include "services/server/http/RESTDispatch.h"

// Client for the REST interface of the game server: signs requests, holds the access token and decodes replies.
//
//   const auto [status, result] = co_await RESTClient::PostSigned<DeleteAccountResult>(uri, DeleteAccount{...});
class RESTClient {
public:
    using Http = HTTPRequestBehaviour;
    using Status = Http::Status;
    template <class Message> using APIResponseCallback = Http::Receiver<Message>;
    template <class Message> struct Reply {
        Status status;
        std::optional<Message> result; // empty if the request failed; RESTDispatch has then already reported the error
    };
    static constexpr float timeoutSeconds = 10;

    // Not set at present: the server issues no access tokens.
    static Http::Token& AccessToken() { return Shared<RESTClient>().m_accessToken; }
    static float& AccessTokenExpiryTimeSeconds() { return Shared<RESTClient>().m_accessTokenExpiryTimeSeconds; }

    // Sends the request as JSON, together with the Signature of that text.
    template <class Message, class Request>
    static RoutineOf<Reply<Message>> PostSigned(std::string uri, Request request) {
        std::string text = JSONSerializer::Encode(MessageJson::EncodeJson(request).value());
        const TextReply reply = co_await PostSignedJson(std::move(uri), std::move(text));
        BackgroundWork reading([&] { return RESTDispatch::ReadJson<Message>(reply.text); });
        co_await reading;
        std::optional<Result<Message>> read = reading.Take();
        const Status status = !read && reply.status == Status::Success ? Status::MalformedResponse : reply.status;
        try {
            co_return Reply<Message>{status, RESTDispatch::JsonResponseHandler<Message>(status, std::move(read))};
        } catch (const std::exception&) {
            LogCaught("RESTClient"); // an OnError listener has thrown; the caller still gets a reply
        }
        co_return Reply<Message>{status};
    }
    static std::string Signature(std::string_view text);
    // Returns the hash in lower-case hexadecimal. Characters outside ASCII are hashed as "?".
    static std::string GetMD5Hash(std::string_view source);

    // Sends the access token with the request. If the reply's status is Unauthorized, the callback gets no data.
    static void GetWithAuthorization(std::string uri, Http::ResponseCallback callback);
    static void PostWithAuthorization(std::string uri, Http::Body body, Http::ResponseCallback callback,
                                      float timeout = timeoutSeconds, Http::Token key = AccessToken());

    // Makes a callback for a request whose reply is a binary message.
    template <class Message>
    static Http::BinaryResponseCallback HandleAPIResponse(APIResponseCallback<Message> callback) {
        return {[callback = std::move(callback)](Status status, const std::string* bytes) {
            if (status != Status::Success) return callback(status, nullptr);
            if (!bytes) return callback(Status::MalformedResponse, nullptr);
            const Result<Message> message = MessageCodec::Decode<Message>(*bytes);
            if (message) return callback(status, &*message);
            RESTDispatch::LogUndecodable(status, message.error());
            callback(Status::MalformedResponse, nullptr);
        }};
    }

    static std::int64_t EpochTime(); // milliseconds since 1970, by the device's clock

private:
    struct TextReply {
        Status status;
        std::string text; // empty if the request failed
    };
    static RoutineOf<TextReply> PostSignedJson(std::string uri, std::string request);

    Http::Token m_accessToken;
    float m_accessTokenExpiryTimeSeconds = 6 * 60 * 60;
};
