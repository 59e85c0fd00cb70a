/*
 * Sets up a libcurl handle, adds it to the client's multi handle and collects the answer in
 * m_response. While the client drives libcurl, the callbacks pass headers and body to
 * ReceiveHeader() and ReceiveBody(), and End() brings the final result. m_ended is set once by
 * whichever comes first, End() or Fail(). TakeOutcome() must be called regularly until it returns
 * a response, because the time limits are checked only there.
 */
#include "engine/io/HttpConnection.h"
#include "engine/base/Clock.h"
#include "engine/base/Setting.h"
#include "engine/io/Urls.h"
#include "engine/maths/Scalar.h"
#include "engine/text/Strings.h"
#include <chrono>
#include <curl/curl.h>
#include <fmt/format.h>

namespace engine {

namespace {

Setting<std::string> certificates("certificates", "",
                                  "a PEM file with the authorities that https trusts, in place of the system's");

// These limits apply only if the request has no time-out of its own.
constexpr double connectSeconds = 10, silenceSeconds = 30;
constexpr std::int64_t maxHeaderBytes = 256 << 10;
constexpr int firstErrorCode = 400;

double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// T must be the type that libcurl writes for `what`: long for the response code, curl_off_t for
// the values whose names end in _T. Another type could have the wrong size for the write. If
// libcurl gives no answer, the result is 0.
template <class T> T Ask(CURL* handle, CURLINFO what) {
    T answer = 0;
    curl_easy_getinfo(handle, what, &answer);
    return answer;
}

// Turns a member function into a plain callback for libcurl. The unnamed parameter is the size of
// an item, which is always 1, so `count` is the number of bytes. Returning CURL_WRITEFUNC_ERROR
// makes libcurl abort the transfer.
template <bool (HttpConnection::*Receive)(std::string_view)>
std::size_t Forward(char* bytes, std::size_t, std::size_t count, void* connection) {
    return (static_cast<HttpConnection*>(connection)->*Receive)({bytes, count}) ? count : CURL_WRITEFUNC_ERROR;
}

// libcurl calls this when the connection stands, just before it sends the request. From then on
// CheckTime() allows silenceSeconds in place of connectSeconds.
int NoteConnected(void* connected, char*, char*, int, int) {
    *static_cast<bool*>(connected) = true;
    return CURL_PREREQFUNC_OK;
}

}

HttpConnection::HttpConnection(void* multiHandle, std::string_view address, const std::optional<std::string>& body,
                               const HttpOptions& options)
    : m_multiHandle(multiHandle), m_handle(curl_easy_init()), m_timeoutSeconds(options.timeoutSeconds),
      m_maxBytes(options.maxBytes), m_realStart(SteadySeconds()), m_start(Clock::UnscaledTime()) {
    SetUp(address, body);
    // A failure here doesn't throw: the connection starts out ended, and TakeOutcome() returns the
    // error like that of any other request.
    if (!AddHeaders(options.headers, body.has_value())) Fail("A header of the request holds a line break");
    else if (curl_multi_add_handle(m_multiHandle, m_handle) != CURLM_OK) Fail("The request could not be started");
}

HttpConnection::~HttpConnection() {
    // Keep this order: the handle must leave the multi handle before it is cleaned up, and it
    // refers to the header list until then.
    curl_multi_remove_handle(m_multiHandle, m_handle);
    curl_easy_cleanup(m_handle);
    curl_slist_free_all(m_headerList);
}

void HttpConnection::SetUp(std::string_view address, const std::optional<std::string>& body) {
    curl_easy_setopt(m_handle, CURLOPT_URL, Urls::Escaped(address).c_str());
    curl_easy_setopt(m_handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // Don't use a proxy for plain http: unencrypted requests must not leave this machine, and the proxy may be another
    // machine.
    if (EqualIgnoringCase(address.substr(0, 5), "http:")) curl_easy_setopt(m_handle, CURLOPT_PROXY, "");
    if (!certificates().empty()) {
        curl_easy_setopt(m_handle, CURLOPT_CAINFO, certificates().c_str());
        // Otherwise libcurl could also accept authorities from its default folder, and the file
        // would add to them, not replace them.
        curl_easy_setopt(m_handle, CURLOPT_CAPATH, nullptr);
    }
    // Keeps libcurl from using signals, which would affect the whole process with all its threads.
    curl_easy_setopt(m_handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(m_handle, CURLOPT_QUICK_EXIT, 1L); // aborting a request then doesn't wait for a DNS look-up
    curl_easy_setopt(m_handle, CURLOPT_PREREQFUNCTION, NoteConnected);
    curl_easy_setopt(m_handle, CURLOPT_PREREQDATA, &m_connected);
    curl_easy_setopt(m_handle, CURLOPT_HEADERFUNCTION, Forward<&HttpConnection::ReceiveHeader>);
    curl_easy_setopt(m_handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(m_handle, CURLOPT_WRITEFUNCTION, Forward<&HttpConnection::ReceiveBody>);
    curl_easy_setopt(m_handle, CURLOPT_WRITEDATA, this);
    if (!body) return;
    // With an explicit size, the body may contain zero bytes, and an empty body is still sent as a
    // POST.
    curl_easy_setopt(m_handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body->size()));
    // libcurl keeps only the pointer, which is why the body must outlive the connection.
    curl_easy_setopt(m_handle, CURLOPT_POSTFIELDS, body->data());
}

bool HttpConnection::AddHeaders(HttpHeaders headers, bool hasBody) {
    // Doesn't replace a type that the caller has given. Without any, libcurl would declare the
    // body to be form data.
    if (hasBody) headers.try_emplace("Content-Type", "application/octet-stream");
    // An empty "Expect:" stops libcurl from sending an "Expect" header of its own.
    m_headerList = curl_slist_append(m_headerList, "Expect:");
    for (const auto& [name, value] : headers) {
        // For a header without a value, write "Name;", because libcurl leaves out "Name:".
        const std::string line = value.empty() ? name + ";" : name + ": " + value;
        // A line break would end this header early and turn the rest of the value into a header of
        // its own.
        if (line.find_first_of("\r\n") != line.npos) return false;
        m_headerList = curl_slist_append(m_headerList, line.c_str());
    }
    curl_easy_setopt(m_handle, CURLOPT_HTTPHEADER, m_headerList);
    return true;
}

bool HttpConnection::ReceiveHeader(std::string_view line) {
    // Counts the headers of interim answers too, so a long series of them also reaches the limit.
    m_headerBytes += line.size();
    if (m_headerBytes > maxHeaderBytes) {
        Fail("The answer's headers are too long");
    } else if (line.starts_with("HTTP/")) {
        // Drop the headers of an interim answer, such as 100 Continue: a new answer begins.
        m_response.headers.clear();
    } else if (const std::size_t colon = line.find(':'); colon != line.npos) {
        std::string& value = m_response.headers[std::string(line.substr(0, colon))];
        // Joins repeated headers with a comma: "A: 1" and "A: 2" give "1,2". The blank line after
        // the headers has no colon and is ignored.
        value.append(value.empty() ? "" : ",").append(Trimmed(line.substr(colon + 1)));
    }
    return !m_ended;
}

bool HttpConnection::ReceiveBody(std::string_view bytes) {
    // Count separately from m_response.body, which TakeArrived() empties. A body of exactly
    // m_maxBytes is still accepted.
    m_bodyBytes += bytes.size();
    if (m_bodyBytes > m_maxBytes) Fail(std::string(tooLong));
    else m_response.body += bytes;
    return !m_ended;
}

void HttpConnection::End(int result) {
    // Keep an earlier error: after Fail() in a callback, libcurl reports only a general write
    // error, which says less than "The answer is too long".
    if (m_ended) return;
    if (result != CURLE_OK) return Fail(curl_easy_strerror(CURLcode(result)));
    m_ended = true;
    m_response.code = Code();
    // An answer with such a code keeps its headers and body. Codes below, such as 302, count as
    // success.
    if (m_response.code >= firstErrorCode) m_response.error = fmt::format("HTTP error {}", m_response.code);
}

// Ends the request with an error and the HTTP status 0. With a status such as 200, a caller could take half an answer
// for a complete one.
void HttpConnection::Fail(std::string error) {
    m_ended = true;
    m_response = {.error = std::move(error)};
}

void HttpConnection::CheckTime() {
    const double now = Clock::UnscaledTime();
    const std::int64_t traffic = m_headerBytes + m_bodyBytes + Ask<curl_off_t>(m_handle, CURLINFO_SIZE_UPLOAD_T);
    // Any change of the sum shows that data has moved in one direction or the other, so a slow
    // upload isn't taken for silence.
    if (std::exchange(m_trafficSeen, traffic) != traffic) m_lastTraffic = now;
    // A time-out from the options limits the whole request, however much data moves. Otherwise
    // only the time since the last traffic counts, so a long download can go on as long as bytes
    // keep coming.
    const bool overdue = m_timeoutSeconds > 0 ? now - m_start >= m_timeoutSeconds
                                              : now - m_lastTraffic >= (m_connected ? silenceSeconds : connectSeconds);
    if (overdue) Fail("The request has timed out");
}

int HttpConnection::Code() const { return int(Ask<long>(m_handle, CURLINFO_RESPONSE_CODE)); }

double HttpConnection::RealAge() const { return SteadySeconds() - m_realStart; }

float HttpConnection::Progress() const {
    const curl_off_t length = Ask<curl_off_t>(m_handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
    // The length is -1 if the server didn't state it, and the progress then stays 0. With 300 of
    // 1,200 bytes it is 0.25.
    return length > 0 ? Clamp01(float(m_bodyBytes) / float(length)) : 0;
}

// The body of an error answer stays in m_response, where TakeOutcome() hands it over with the
// error.
std::string HttpConnection::TakeArrived() { return Code() < firstErrorCode ? std::exchange(m_response.body, {}) : ""; }

std::optional<HttpResponse> HttpConnection::TakeOutcome() {
    // An answer that is already complete is returned even if its time is up. The body holds only
    // what TakeArrived() hasn't taken. The response is moved out, so take it once.
    if (!m_ended) CheckTime();
    if (!m_ended) return {};
    return std::move(m_response);
}

}
