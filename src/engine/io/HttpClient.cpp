#include "engine/io/HttpClient.h"
#include "engine/base/Clock.h"
#include "engine/io/HttpConnection.h"
#include "engine/io/HttpTransfer.h"
#include "engine/maths/Scalar.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <curl/curl.h>

namespace engine {

namespace {

// If Clock::Repeatable() is true, as in tests, the game waits up to this long for the answer to a new request, so that
// a quick answer arrives in the same frame.
constexpr double patienceSeconds = 0.5;
// If Clock::Repeatable() is true, as in tests, frames follow each other without a pause. Each frame then waits up to
// this long, so that servers have time to answer.
constexpr int pauseMilliseconds = 1;

CURLM* MakeMultiHandle() {
    [[maybe_unused]] static const CURLcode onceInTheProcess = curl_global_init(CURL_GLOBAL_DEFAULT);
    return curl_multi_init();
}

}

HttpClient::HttpClient() : m_multiHandle(MakeMultiHandle()) {
    World::During(Stage::Answers, Bind<&HttpClient::Poll>(this));
}

HttpClient::~HttpClient() {
    for (const auto& transfer : m_transfers) transfer->Retire();
    curl_multi_cleanup(m_multiHandle);
}

void HttpClient::Poll() {
    if (m_transfers.empty()) return;
    // Loop by index: StartIfDue may call a LocalAnswer, which may make new requests.
    for (std::size_t i = 0; i < m_transfers.size(); ++i) m_transfers[i]->StartIfDue(m_multiHandle);
    m_ended.clear();
    Exchange();
    if (Clock::Repeatable()) GiveRealTime();

    // The pointers in m_ended stay valid even if a callback makes new requests, because only RetireDone() destroys
    // transfers.
    for (HttpTransfer* transfer : m_ended) transfer->Deliver();
    for (std::size_t i = 0; i < m_transfers.size(); ++i)
        if (!m_transfers[i]->Done()) m_transfers[i]->Deliver();
    RetireDone();
}

void HttpClient::Exchange() {
    int count = 0;
    curl_multi_perform(m_multiHandle, &count);
    while (const CURLMsg* message = curl_multi_info_read(m_multiHandle, &count)) {
        for (const auto& transfer : m_transfers) {
            HttpConnection* connection = transfer->Connection();
            if (!connection || !connection->Owns(message->easy_handle)) continue;
            connection->End(message->data.result);
            m_ended.push_back(transfer.get());
        }
    }
}

// Gives servers time to answer. Called only if Clock::Repeatable() is true, as in tests, where frames follow each other
// without a pause.
void HttpClient::GiveRealTime() {
    if (!HasConnectionYoungerThan(infinity)) return;
    do {
        curl_multi_poll(m_multiHandle, nullptr, 0, pauseMilliseconds, nullptr);
        Exchange();
    } while (HasConnectionYoungerThan(patienceSeconds));
}

bool HttpClient::HasConnectionYoungerThan(double realSeconds) const {
    return std::ranges::any_of(m_transfers, [realSeconds](const auto& transfer) {
        const HttpConnection* connection = transfer->Connection();
        return connection && !connection->Ended() && connection->RealAge() < realSeconds;
    });
}

void HttpClient::RetireDone() {
    for (std::size_t i = 0; i < m_transfers.size();) {
        if (!m_transfers[i]->Done()) {
            ++i;
            continue;
        }
        const std::shared_ptr<HttpTransfer> transfer = std::move(m_transfers[i]);
        m_transfers.erase(m_transfers.begin() + i);
        transfer->Retire();
    }
}

}
