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

// How long a repeatable run holds a frame for a new request, and after that each further frame.
constexpr double patienceSeconds = 0.5;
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
    // By index: whoever answers locally may make requests of its own.
    for (std::size_t i = 0; i < m_transfers.size(); ++i) m_transfers[i]->StartIfDue(m_multiHandle);
    m_ended.clear();
    Exchange();
    if (Clock::Repeatable()) GiveRealTime();

    // Callbacks add transfers meanwhile, but none goes before the end.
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

// Frames of a repeatable run go by far faster than any server answers. Holding the first one lets a prompt answer come
// in the same frame of every run; the short pauses after it keep a silent server cheap.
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
