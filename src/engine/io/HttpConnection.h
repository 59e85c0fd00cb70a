#pragma once
#include "engine/io/HttpRequest.h"
#include <cstdint>
#include <optional>
#include <string>

struct curl_slist;

namespace engine {

// A request as libcurl sends it, owned by its transfer. Its time limits go by the game's clock and not by the
// library's, so that they take the same number of frames however fast those run.
class HttpConnection {
public:
    static constexpr std::string_view tooLong = "The answer is too long";

    // The body must outlast it.
    HttpConnection(void* multiHandle, std::string_view address, const std::optional<std::string>& body,
                   const HttpOptions& options);
    HttpConnection(const HttpConnection&) = delete;
    ~HttpConnection();

    bool Owns(const void* handle) const { return handle == m_handle; }
    // The library has finished with it, with that result.
    void End(int result);
    bool Ended() const { return m_ended; }
    // Real seconds since it started.
    double RealAge() const;
    float Progress() const;

    // The part of the body that has come since the last call; nothing of the body of an error code.
    std::string TakeArrived();
    // None while it goes on and is not overdue.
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
