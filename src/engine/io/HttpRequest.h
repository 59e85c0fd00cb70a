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

// Names count without regard to case, so setting one again replaces its value.
using HttpHeaders = std::map<std::string, std::string, LessIgnoringCase>;

struct HttpResponse {
    int code = 0;      // 0: no answer at all, or one that broke off
    std::string error; // set when no whole answer came, and for codes from 400
    std::string body;  // also for error codes
    HttpHeaders headers;

    bool Failed() const { return !error.empty(); }
    // The body without a byte-order mark.
    std::string_view Text() const;
    std::optional<std::string> Header(std::string_view name) const;
};

struct HttpOptions {
    HttpHeaders headers;
    // For the whole request. With 0 it ends when connecting takes 10 s or nothing arrives for 30 s.
    int timeoutSeconds = 0;
    // A longer body ends it with an error. Most answers are read within one frame.
    std::int64_t maxBytes = 1 << 20;
    // Lets a GET take a plain path or "file://" and a path. Never for an address that came from a server or a download.
    bool allowFiles = false;
    // Gets the body in blocks of up to 4096 bytes as they arrive, and the response keeps none of it; false ends the
    // request with an error. The body of an error code does not come here.
    std::function<bool(std::string_view block)> onBlock;
    // Called once when it is done, unless it was given up.
    std::function<void(const HttpResponse&)> onDone;
};

// A request in flight, or its answer. Destroying it gives it up. Answers come on the main thread, at the start of a
// later frame; redirects are not followed. An http address on another machine fails unasked: all hosts need https.
//
//     const HttpRequest request = HttpRequest::Get(address, {.timeoutSeconds = 5});
//     co_await request;
//     if (request.Response().Failed()) ...
class [[nodiscard]] HttpRequest {
public:
    static HttpRequest Get(std::string address, HttpOptions options = {});
    // The body is sent byte for byte.
    static HttpRequest Post(std::string address, std::string body, HttpOptions options = {});

    // No request: it counts as done, without an answer.
    HttpRequest() = default;
    HttpRequest(HttpRequest&&) = default;
    HttpRequest& operator=(HttpRequest&& other) noexcept;
    ~HttpRequest() { Abort(); }

    bool Done() const;
    // From 0 to 1; it stays 0 while the length is unknown.
    float Progress() const;
    const std::string& Address() const;
    // Empty until it is done.
    const HttpResponse& Response() const;
    // Moves the body out of the response.
    std::string TakeBody();

    // Makes it done with an error, unless it is done already. No callback comes any more.
    void Abort();
    // Lets it run on without this handle, until it is done or the world ends.
    void Detach() { m_transfer.reset(); }

private:
    explicit HttpRequest(std::shared_ptr<HttpTransfer> transfer);

    std::shared_ptr<HttpTransfer> m_transfer;
};

}
