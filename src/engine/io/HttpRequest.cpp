/*
 * Gives callers a handle to an HttpTransfer that they share with the HttpClient, which processes
 * it. Creating a request adds its transfer to the client at once. A handle without a transfer
 * counts as done, so code that waits for it doesn't wait forever, and its response holds an error.
 */
#include "engine/io/HttpRequest.h"
#include "engine/base/Shared.h"
#include "engine/io/HttpClient.h"
#include "engine/io/HttpTransfer.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {

// Address() and Response() return references, so their fallbacks must outlive the call.
const std::string noAddress;
const HttpResponse noResponse{.error = "There is no request"};

}

std::string_view HttpResponse::Text() const { return WithoutByteOrderMark(body); }

std::optional<std::string> HttpResponse::Header(std::string_view name) const {
    const auto header = headers.find(name);
    // Distinguishes a missing header from one with an empty value.
    if (header == headers.end()) return {};
    return header->second;
}

HttpRequest HttpRequest::Get(std::string address, HttpOptions options) {
    return HttpRequest(std::make_shared<HttpTransfer>(std::move(address), std::nullopt, std::move(options)));
}

HttpRequest HttpRequest::Post(std::string address, std::string body, HttpOptions options) {
    // Even an empty body is a value here, unlike the std::nullopt of Get(), so the request remains
    // a POST.
    return HttpRequest(std::make_shared<HttpTransfer>(std::move(address), std::move(body), std::move(options)));
}

HttpRequest::HttpRequest(std::shared_ptr<HttpTransfer> transfer) : m_transfer(std::move(transfer)) {
    Shared<HttpClient>().Add(m_transfer);
}

HttpRequest& HttpRequest::operator=(HttpRequest&& other) noexcept {
    // The client shares the old transfer, so letting go of the pointer alone wouldn't end it.
    Abort();
    m_transfer = std::move(other.m_transfer);
    return *this;
}

bool HttpRequest::Done() const { return !m_transfer || m_transfer->Done(); }
float HttpRequest::Progress() const { return m_transfer ? m_transfer->Progress() : 1; }
const std::string& HttpRequest::Address() const { return m_transfer ? m_transfer->Address() : noAddress; }
const HttpResponse& HttpRequest::Response() const { return m_transfer ? m_transfer->Response() : noResponse; }
// Moves the body out: a second call returns an empty string, and Response() then has no body
// either.
std::string HttpRequest::TakeBody() { return m_transfer ? std::exchange(m_transfer->Response().body, {}) : ""; }

void HttpRequest::Abort() {
    if (m_transfer) m_transfer->Abort();
}

}
