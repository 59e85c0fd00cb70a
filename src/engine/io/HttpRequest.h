#pragma once
#include "engine/text/Unicode.h"
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class HttpTransfer;

// Headers by name. Upper and lower case of a name don't matter.
using HttpHeaders = std::map<std::string, std::string, LessIgnoringCase>;

struct HttpResponse {
    int code = 0;      // HTTP status code; 0 if there was no complete answer
    std::string error; // set if there was no complete answer, and for codes from 400 on
    std::string body;  // also set if the server answers with an error, such as 404
    HttpHeaders headers;

    bool Failed() const { return !error.empty(); }
    // The body without a byte-order mark.
    std::string_view Text() const;
    std::optional<std::string> Header(std::string_view name) const;
};

struct HttpOptions {
    HttpHeaders headers;
    // The time limit for the whole request. With 0, the request fails if connecting takes 10 s or if nothing arrives
    // for 30 s.
    int timeoutSeconds = 0;
    // The request fails if the response body is longer. The default is low, because processing a long response can
    // delay a frame.
    std::int64_t maxBytes = 1 << 20;
    // Allows GET to read a file, from a path with or without "file://". Never set this for an address that comes from a
    // server or a download.
    bool allowFiles = false;
    // Receives the body in blocks of up to 4096 bytes, in place of HttpResponse::body. Return false to end the request
    // with an error. Not called for error answers such as 404.
    std::function<bool(std::string_view block)> onBlock;
    // Called once when the request is done, but not after Abort.
    std::function<void(const HttpResponse&)> onDone;
};

// An HTTP request and its answer, which comes at the start of a later frame. Destroying this object aborts the request.
// Redirects are not followed.
// Addresses must begin with https://. Only servers on this machine may be called with http://.
//
//     const HttpRequest request = HttpRequest::Get(address, {.timeoutSeconds = 5});
//     co_await request;
//     if (request.Response().Failed()) ...
class [[nodiscard]] HttpRequest {
public:
    static HttpRequest Get(std::string address, HttpOptions options = {});
    static HttpRequest Post(std::string address, std::string body, HttpOptions options = {});

    // Makes an object without a request: Done() is true, and Response() has an error.
    HttpRequest() = default;
    HttpRequest(HttpRequest&&) = default;
    HttpRequest& operator=(HttpRequest&& other) noexcept;
    ~HttpRequest() { Abort(); }

    bool Done() const;
    // From 0 to 1. Stays 0 as long as the length of the answer is unknown.
    float Progress() const;
    const std::string& Address() const;
    // Empty until the request is done.
    const HttpResponse& Response() const;
    std::string TakeBody();

    // Ends the request with an error, unless it is done already. No callback is called after this.
    void Abort();
    // Lets the request go on without this object, until it is done or the World ends.
    void Detach() { m_transfer.reset(); }

private:
    explicit HttpRequest(std::shared_ptr<HttpTransfer> transfer);

    std::shared_ptr<HttpTransfer> m_transfer;
};

}
