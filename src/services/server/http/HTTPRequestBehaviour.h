#pragma once
#include "core/Engine.h"
#include <variant>

namespace Quovell {
class JSONArray;
class JSONHashtable;
}

// The requests of the game server, analytics and the newsletter. Each runs on by itself, whatever becomes of its
// sender, and ends in exactly one call of its callback, in a later frame. Nothing is logged here.
//
//   using Http = HTTPRequestBehaviour;
//   Http::Post(address, Http::Body::Json(text), Http::JSONResponseCallback([](Http::Status, const JSONHashtable*) {}),
//   10);
class HTTPRequestBehaviour {
public:
    // Timeout is every failure without a whole reply; UnknownError every code that is not listed.
    ENUMERATION(Status, Timeout = 0, Success = 200, Unauthorized = 401, Forbidden = 403, NotFound = 404,
                LoginTimeOut = 440, ServerError = 500, ServiceUnavailable = 503, UnknownError = 520,
                MalformedResponse = 998, ConnectionFailure = 999)

    // The kind of callback says what the reply must be. The data last as long as the call, and are none after a
    // failure; only bytes are handed over with an error too.
    template <class Data> using Receiver = std::function<void(Status, const Data*)>;
    struct BinaryResponseCallback : Receiver<std::string> {};
    struct StringResponseCallback : Receiver<std::string> {};
    // These two are read within the frame, so nothing above 16 kB is taken for them.
    struct JSONResponseCallback : Receiver<Quovell::JSONHashtable> {};
    struct JSONArrayResponseCallback : Receiver<Quovell::JSONArray> {};
    // The same as text, for whoever reads it on another thread.
    struct JSONTextResponseCallback : Receiver<std::string> {};
    using ResponseCallback = std::variant<BinaryResponseCallback, StringResponseCallback, JSONResponseCallback,
                                          JSONArrayResponseCallback, JSONTextResponseCallback>;

    struct Body {
        static Body Bytes(std::string bytes) { return {std::move(bytes), "application/octet-stream"}; }
        static Body Json(std::string text) { return {std::move(text), "application/json"}; }
        static Body Text(std::string text) { return {std::move(text)}; }
        static Body Form(std::span<const std::pair<std::string, std::string>> fields); // nothing is escaped

        std::string bytes;
        std::string_view contentType = "application/text";
    };
    using Token = std::optional<std::string>;

    // The token travels as "Authorization".
    static void Get(std::string uri, ResponseCallback callback, Token token = {});
    // The token travels as "s". The time-out counts in whole seconds.
    static void Post(std::string uri, Body body, ResponseCallback callback, float timeoutSeconds, Token token = {});

    // Of the request whose reply was handled last.
    static const std::string& LastUri();
};
