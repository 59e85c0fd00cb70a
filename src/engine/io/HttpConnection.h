#pragma once
#include "engine/io/HttpRequest.h"
#include <cstdint>
#include <optional>
#include <string>

struct curl_slist;

namespace engine {

// Sends one request with libcurl. Measures time-outs with the game's Clock, so that they come in the same frame each
// time a test is repeated.
class HttpConnection {
public:
    static constexpr std::string_view tooLong = "The answer is too long";

    // `body` must exist as long as the connection.
    HttpConnection(void* multiHandle, std::string_view address, const std::optional<std::string>& body,
                   const HttpOptions& options);
    HttpConnection(const HttpConnection&) = delete;
    ~HttpConnection();

    bool Owns(const void* handle) const { return handle == m_handle; }
    // Called when libcurl has finished the request. `result` is a CURLcode.
    void End(int result);
    bool Ended() const { return m_ended; }
    // Real seconds since the start of the request.
    double RealAge() const;
    float Progress() const;

    // Returns the part of the body that has arrived since the last call. Returns nothing if the server answered with an
    // error, such as 404.
    std::string TakeArrived();
    // Returns the response once the request is done or has timed out. Returns nothing before.
    std::optional<HttpResponse> TakeOutcome();

private:
    void SetUp(std::string_view address, const std::optional<std::string>& body);
    bool AddHeaders(HttpHeaders headers, bool hasBody);
    void Fail(std::string error);
    void CheckTime();
    int Code() const;
    bool ReceiveHeader(std::string_view line);
    bool ReceiveBody(std::string_view bytes);

    void* m_multiHandle;
    void* m_handle;
    curl_slist* m_headerList = nullptr;
    const int m_timeoutSeconds;
    const std::int64_t m_maxBytes;

    HttpResponse m_response;
    std::int64_t m_headerBytes = 0, m_bodyBytes = 0;
    bool m_connected = false, m_ended = false;

    const double m_realStart;
    const double m_start;
    double m_lastTraffic = m_start;
    std::int64_t m_trafficSeen = 0;
};

}
