#include "services/analytics/library/AnalyticsSystem.h"
#include "core/json/JSONText.h"
#include "core/logging/QVOutput.h"
#include "services/server/http/HTTPRequestBehaviour.h"

namespace {

constexpr float timeoutSeconds = 10;
constexpr std::size_t eventBytes = 1536, spareTextCount = 16;

std::string BodyOf(std::span<const AnalyticsEventDataHolder> batch) {
    std::string body = "[";
    Quovell::JSONText::Separator separator;
    for (const AnalyticsEventDataHolder& holder : batch) {
        separator.AppendTo(body);
        body += holder.m_data;
    }
    return body += ']';
}

}

void AnalyticsSystem::Initialise(std::unique_ptr<IAnalyticsSettings> settings) {
    if (m_analyticsSettings) return QVOutput::LogError("Analytics has already been initialised!");
    if (!settings) return QVOutput::LogError("You cannot set analytics settings to null");
    m_analyticsSettings = std::move(settings);
    m_running.emplace();
    ValidateSettings();

    m_waitingForLateData.reserve(mostWaitingForLateData);
    m_automaticQueue.reserve(spareTextCount);
    m_spareTexts.resize(spareTextCount);
    for (std::string& text : m_spareTexts) text.reserve(eventBytes);
    Restore();
    Holders failed = AnalyticsFiles::Take(AnalyticsFiles::failed);
    Send(failed);
}

void AnalyticsSystem::ValidateSettings() const {
    const IAnalyticsSettings& settings = *m_analyticsSettings;
    QVOutput::LogError(settings.GameID().empty(), "GameID in analytics settings cannot be empty or null!");
    QVOutput::LogError(settings.Environment().empty(), "Environment in analytics settings cannot be empty or null!");
    QVOutput::LogError(settings.ServerBaseURL().empty(), "ServerBaseURL in analytics settings cannot be null!");
    QVOutput::LogError(settings.MaxQueueLength() < 1, "MaxQueueLength in analytics settings cannot be 0 or negative!");
    QVOutput::LogError(settings.MaxSendAttempts() < 1,
                       "MaxSendAttempts in analytics settings cannot be 0 or negative!");
}

void AnalyticsSystem::ApplicationPause(bool paused) {
    if (!m_analyticsSettings) return;
    if (paused) Store();
    else Restore();
}

void AnalyticsSystem::Shutdown() {
    if (!m_analyticsSettings) return;
    Store();
    Stop();
}

void AnalyticsSystem::Stop() {
    ClearAnalyticsEventsCached();
    StopRoutine(m_watch);
    m_running.reset();
    m_postInProgress = false;
    m_analyticsSettings.reset();
    m_eventIndex = 0;
}

void AnalyticsSystem::ClearAnalyticsEventsCached() {
    m_waitingForLateData.clear();
    m_automaticQueue.clear();
    m_manualQueues.clear();
}

bool AnalyticsSystem::AcceptsCategory(int category) const {
    if (!m_analyticsSettings) return false;
    if (category == heldBack)
        QVOutput::LogError("You can't use category {0}, it's a special category used internally", category);
    return category != heldBack;
}

void AnalyticsSystem::PushAnalyticsEventToManualQueue(AnalyticsEventPtr event, int category) {
    if (AcceptsCategory(category) && m_analyticsSettings->IsAnalyticsEventToManualQueueCollectionEnabled(category))
        Push({std::move(event), Road::Manual, category});
}

void AnalyticsSystem::Push(Pushed pushed) {
    if (!m_analyticsSettings || !pushed.event) return;
    if (!m_analyticsSettings->IsAnalyticsEventsCollectionAllowed()) return ClearAnalyticsEventsCached();

    if (pushed.event->IsLateDataReady()) return Convert(std::move(pushed));
    if (m_waitingForLateData.size() == mostWaitingForLateData) m_waitingForLateData.erase(m_waitingForLateData.begin());
    m_waitingForLateData.push_back(std::move(pushed));
    KeepWatch();
}

void AnalyticsSystem::Convert(Pushed pushed) {
    Holder holder = NewHolder();
    pushed.event->SetLateData();
    pushed.event->CreateData(holder.m_data);
    pushed.event.reset();

    if (pushed.road == Road::Manual) return Enqueue(m_manualQueues[pushed.category], std::move(holder));
    if (pushed.road == Road::Immediate) return Send({&holder, 1});
    Enqueue(m_automaticQueue, std::move(holder));
    Pump();
}

void AnalyticsSystem::Enqueue(Holders& queue, Holder holder) {
    if (queue.size() == mostQueued) {
        Release(queue.front());
        queue.erase(queue.begin());
    }
    queue.push_back(std::move(holder));
    KeepWatch();
}

// Returns true if events are in a queue, or wait for missing data.
bool AnalyticsSystem::HoldsEvents() const {
    return !m_waitingForLateData.empty() || !m_automaticQueue.empty() ||
           std::ranges::any_of(m_manualQueues, [](const auto& queue) { return !queue.second.empty(); });
}

void AnalyticsSystem::KeepWatch() {
    if (!m_watch) m_watch = StartRoutine(*this, Watch());
}

Routine AnalyticsSystem::Watch() {
    do {
        co_await NextFrame();
        CatchUp();
    } while (HoldsEvents());
}

void AnalyticsSystem::CatchUp() {
    if (!m_analyticsSettings->IsAnalyticsEventsCollectionAllowed()) return ClearAnalyticsEventsCached();
    if (m_analyticsSettings->IsAnalyticsEventsSendingAllowed()) SendQueue(heldBack);

    for (std::size_t i = 0; i < m_waitingForLateData.size();) {
        Pushed waiting = std::move(m_waitingForLateData[i]);
        m_waitingForLateData.erase(m_waitingForLateData.begin() + i);
        try {
            if (waiting.event->IsLateDataReady()) Convert(std::move(waiting));
            else m_waitingForLateData.insert(m_waitingForLateData.begin() + i++, std::move(waiting));
        } catch (const std::exception&) {
            LogCaught("an analytics event");
        }
    }
}

void AnalyticsSystem::Pump() {
    const std::size_t batchSize = std::max(m_analyticsSettings->MaxQueueLength(), 1);
    if (m_postInProgress || m_automaticQueue.size() < batchSize || m_analyticsSettings->IsApplicationQuitting()) return;
    Send(std::span(m_automaticQueue).first(batchSize), /*automaticBatch=*/true);
    m_automaticQueue.erase(m_automaticQueue.begin(), m_automaticQueue.begin() + batchSize);
}

void AnalyticsSystem::ProcessManualQueue(int category) {
    if (AcceptsCategory(category)) SendQueue(category);
}

void AnalyticsSystem::SendQueue(int category) {
    const auto queue = m_manualQueues.find(category);
    if (queue == m_manualQueues.end() || m_analyticsSettings->IsApplicationQuitting()) return;
    Send(queue->second);
    queue->second.clear();
}

// Takes the events out of `holders`, and posts them to the server. If the settings don't allow posting, the events are
// queued or stored in a file.
void AnalyticsSystem::Send(std::span<Holder> holders, bool automaticBatch) {
    if (holders.empty()) return;
    const IAnalyticsSettings& settings = *m_analyticsSettings;
    if (!settings.IsAnalyticsEventsSendingAllowed()) {
        for (Holder& holder : holders) Enqueue(m_manualQueues[heldBack], std::move(holder));
    } else if (settings.IsApplicationQuitting()) {
        for (Holder& holder : holders) Enqueue(m_automaticQueue, std::move(holder));
    } else if (!settings.SendData() || settings.ServerBaseURL().empty()) {
        AnalyticsFiles::Append(AnalyticsFiles::telemetry, holders);
    } else {
        m_postInProgress |= automaticBatch;
        Post(Holders(std::move_iterator(holders.begin()), std::move_iterator(holders.end())), automaticBatch);
    }
    for (Holder& holder : holders) Release(holder);
}

void AnalyticsSystem::Post(Holders batch, bool automaticBatch) {
    using Http = HTTPRequestBehaviour;
    Http::Body body = Http::Body::Json(BodyOf(batch));
    auto onReply = [this, running = Ref(*m_running), batch = std::move(batch),
                    automaticBatch](Http::Status status, const Quovell::JSONHashtable*) mutable {
        if (running) OnReply(std::move(batch), /*received=*/status == Http::Status::Success, automaticBatch);
    };
    Http::Post(std::string(m_analyticsSettings->ServerBaseURL()), std::move(body),
               Http::JSONResponseCallback(std::move(onReply)), timeoutSeconds);
}

void AnalyticsSystem::OnReply(Holders batch, bool received, bool automaticBatch) {
    if (!received) Retry(std::move(batch));
    else
        for (Holder& holder : batch) Release(holder);
    if (automaticBatch) m_postInProgress = false;
    Pump();
}

// Queues the events of a failed post again. After too many attempts, an event is stored in a file, and sent once more
// at the next start.
void AnalyticsSystem::Retry(Holders batch) {
    const int attempts = m_analyticsSettings->MaxSendAttempts();
    Holders failed;
    for (Holder& holder : batch) {
        if (holder.m_eventAttempts > attempts) Release(holder);
        else if (++holder.m_eventAttempts > attempts) failed.push_back(std::move(holder));
        else Enqueue(m_automaticQueue, std::move(holder));
    }
    AnalyticsFiles::Append(AnalyticsFiles::failed, failed);
    for (Holder& holder : failed) Release(holder);
}

void AnalyticsSystem::Store() {
    const auto store = [this](std::string_view file, Holders& queue) {
        AnalyticsFiles::Append(file, queue);
        for (Holder& holder : queue) Release(holder);
        queue.clear();
    };
    store(AnalyticsFiles::pending, m_automaticQueue);
    for (auto& [category, queue] : m_manualQueues) store(AnalyticsFiles::Manual(category), queue);
    if (m_analyticsSettings->PersistentEventIndex()) AnalyticsFiles::WriteEventIndex(m_eventIndex);
}

void AnalyticsSystem::Restore() {
    const auto restore = [this](std::string_view file, Holders& queue) {
        for (Holder& holder : AnalyticsFiles::Take(file)) Enqueue(queue, std::move(holder));
    };
    restore(AnalyticsFiles::pending, m_automaticQueue);
    for (const int category : AnalyticsFiles::ManualCategories())
        restore(AnalyticsFiles::Manual(category), m_manualQueues[category]);
    if (m_analyticsSettings->PersistentEventIndex())
        m_eventIndex = std::max(m_eventIndex, AnalyticsFiles::ReadEventIndex().value_or(0));
}

AnalyticsEventDataHolder AnalyticsSystem::NewHolder() {
    if (m_spareTexts.empty()) m_spareTexts.emplace_back().reserve(eventBytes);
    Holder holder{std::move(m_spareTexts.back())};
    m_spareTexts.pop_back();
    return holder;
}

void AnalyticsSystem::Release(Holder& holder) {
    holder.m_data.clear();
    if (holder.m_data.capacity() >= eventBytes && m_spareTexts.size() < spareTextCount)
        m_spareTexts.push_back(std::move(holder.m_data));
}
