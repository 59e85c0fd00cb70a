#pragma once
#include "core/Engine.h"
#include <variant>

namespace Quovell {
class JSONArray;
class JSONHashtable;
}

// Sends HTTP requests, for example to the game server. Each request calls its callback exactly once, in a later frame,
// even if the sender has been destroyed.
//
//   using Http = HTTPRequestBehaviour;
//   Http::Post(address, Http::Body::Json(text), Http::JSONResponseCallback(onReply), timeoutSeconds);
class HTTPRequestBehaviour {
public:
    // Timeout stands for every failure without a complete reply, UnknownError for every HTTP code that is not listed
    // here.
    ENUMERATION(Status, Timeout = 0, Success = 200, Unauthorized = 401, Forbidden = 403, NotFound = 404,
                LoginTimeOut = 440, ServerError = 500, ServiceUnavailable = 503, UnknownError = 520,
                MalformedResponse = 998, ConnectionFailure = 999)

    // Called with the status and the data of a reply. The data are valid only during the call, and can be null after a
    // failure.
    template <class Data> using Receiver = std::function<void(Status, const Data*)>;
    // Unlike the other callbacks, also gets the body of an error reply.
    struct BinaryResponseCallback : Receiver<std::string> {};
    struct StringResponseCallback : Receiver<std::string> {};
    // For short replies, because this type and JSONArrayResponseCallback parse the JSON on the main thread.
    struct JSONResponseCallback : Receiver<Quovell::JSONHashtable> {};
    struct JSONArrayResponseCallback : Receiver<Quovell::JSONArray> {};
    // A callback that gets the reply's JSON as text. Use this for long replies, and parse them on another thread.
    struct JSONTextResponseCallback : Receiver<std::string> {};
    using ResponseCallback = std::variant<BinaryResponseCallback, StringResponseCallback, JSONResponseCallback,
                                          JSONArrayResponseCallback, JSONTextResponseCallback>;

    struct Body {
        static Body Bytes(std::string bytes) { return {std::move(bytes), "application/octet-stream"}; }
        static Body Json(std::string text) { return {std::move(text), "application/json"}; }
        static Body Text(std::string text) { return {std::move(text)}; }
        // Joins the fields to "name=value&name=value", without escaping anything.
        static Body Form(std::span<const std::pair<std::string, std::string>> fields);

        std::string bytes;
        std::string_view contentType = "application/text";
    };
    using Token = std::optional<std::string>;

    // Sends the token in the header "Authorization".
    static void Get(std::string uri, ResponseCallback callback, Token token = {});
    // Sends the token in the header "s". The time-out is cut to whole seconds.
    static void Post(std::string uri, Body body, ResponseCallback callback, float timeoutSeconds, Token token = {});

    // Returns the URI of the request whose reply was handled last.
    static const std::string& LastUri();
};
