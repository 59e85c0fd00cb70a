/*
 * Sends GET and POST requests and passes each reply to one of five kinds of callback. The kind
 * decides two things: the headers that Get and Post set, and the overload of HandOver that
 * prepares the data. OptionsFor connects the two by wrapping the callback in a function that runs
 * when the request is done. The requests are detached, so they don't depend on the caller.
 */
#include "services/server/http/HTTPRequestBehaviour.h"
#include "common/saves/SaveText.h"
#include "core/json/JSONSerializer.h"
#include "engine/io/HttpRequest.h"

namespace {

using Http = HTTPRequestBehaviour;
using enum Http::Status;

// A reply can contain a save in Base64, which turns three bytes into four. The factor 2 covers
// that and leaves room for other fields.
constexpr std::int64_t longestReply = 2 * SaveText::largestSize; // in bytes

struct LastReply {
    std::string uri;
};

// Only listed codes keep their meaning: 201 becomes UnknownError, not Success.
Http::Status DecodeStatus(int code) {
    for (const Http::Status known :
         {Timeout, Success, Unauthorized, Forbidden, NotFound, LoginTimeOut, ServerError, ServiceUnavailable})
        if (code == int(known)) return known;
    return UnknownError;
}

// After a success the data are never null, even if the body is empty. Overload resolution prefers
// this function to the template below, which would also accept this kind of callback.
void HandOver(const Http::BinaryResponseCallback& callback, Http::Status status, const HttpResponse& response) {
    callback(status, status == Success || !response.body.empty() ? &response.body : nullptr);
}

// Unlike a binary reply, an empty text counts as malformed.
template <std::derived_from<Http::Receiver<std::string>> Text>
void HandOver(const Text& callback, Http::Status status, const HttpResponse& response) {
    if (status != Success) return callback(status, nullptr);
    const std::string text(response.Text());
    if (text.empty()) callback(MalformedResponse, nullptr);
    else callback(Success, &text);
}

template <std::derived_from<Quovell::IJsonObject> Node>
void HandOver(const Http::Receiver<Node>& callback, Http::Status status, const HttpResponse& response) {
    if (status != Success) return callback(status, nullptr);
    // The tree is also null if the JSON is valid but its root is of another kind, such as an array
    // instead of an object.
    const Quovell::JSONTree<Node> tree = JSONSerializer::Decode(response.Text()).As<Node>();
    callback(tree ? Success : MalformedResponse, tree.get());
}

bool WantsTree(const Http::ResponseCallback& callback) {
    return std::holds_alternative<Http::JSONResponseCallback>(callback) ||
           std::holds_alternative<Http::JSONArrayResponseCallback>(callback);
}

HttpOptions OptionsFor(const std::string& uri, Http::ResponseCallback callback) {
    return {.maxBytes = longestReply, .onDone = [uri, callback = std::move(callback)](const HttpResponse& response) {
                // Set before the callback runs, so that the callback can ask LastUri for its own
                // request.
                Shared<LastReply>().uri = uri;
                std::visit([&](const auto& kind) { HandOver(kind, DecodeStatus(response.code), response); }, callback);
            }};
}

}

Http::Body Http::Body::Form(std::span<const std::pair<std::string, std::string>> fields) {
    Body body{.contentType = "application/x-www-form-urlencoded"};
    for (const auto& [name, value] : fields)
        body.bytes += fmt::format("{}{}={}", body.bytes.empty() ? "" : "&", name, value);
    return body;
}

void Http::Get(std::string uri, ResponseCallback callback, Token token) {
    HttpHeaders headers;
    if (token) headers["Authorization"] = *token;
    if (WantsTree(callback) || std::holds_alternative<JSONTextResponseCallback>(callback))
        headers["Accept"] = "application/json";

    // Must come before `uri` is moved into the request, because OptionsFor copies it.
    HttpOptions options = OptionsFor(uri, std::move(callback));
    options.headers = std::move(headers);
    HttpRequest::Get(std::move(uri), std::move(options)).Detach();
}

void Http::Post(std::string uri, Body body, ResponseCallback callback, float timeoutSeconds, Token token) {
    HttpHeaders headers{{"Content-Type", std::string(body.contentType)}};
    if (token) headers["s"] = *token;
    // The callback's kind sets the headers here. For the three JSON kinds, the last branch
    // replaces the content type of the body.
    if (std::holds_alternative<BinaryResponseCallback>(callback)) headers["Accept"] = "application/octet-stream, */*";
    else if (std::holds_alternative<StringResponseCallback>(callback)) headers["Accept"] = "text/*, */*";
    else headers["Content-Type"] = "application/json";

    HttpOptions options = OptionsFor(uri, std::move(callback));
    options.headers = std::move(headers);
    options.timeoutSeconds = int(timeoutSeconds);
    HttpRequest::Post(std::move(uri), std::move(body.bytes), std::move(options)).Detach();
}

// The reference shows a new value after the next reply. Copy the string to keep it.
const std::string& Http::LastUri() { return Shared<LastReply>().uri; }
