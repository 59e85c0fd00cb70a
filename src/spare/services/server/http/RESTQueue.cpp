/*
 * Runs the queued server calls strictly one after another. TriggerCall starts a call if none is
 * running, SendHead sends the front of the queue, and the reply schedules Finish through the
 * Dispatcher, which removes the call and sends the next. m_running stays set from sending until
 * Finish, so calls added in between, even by the callback, only join the queue.
 */
#include "spare/services/server/http/RESTQueue.h"
#include "core/logging/QVOutput.h"
#include "services/server/http/RESTClient.h"
#include "spare/common/events/Dispatcher.h"

using Http = HTTPRequestBehaviour;

void RESTQueue::TriggerCall(RESTCall call, Place place) {
    RESTQueue& self = Shared<RESTQueue>();
    std::deque<Call>& queue = self.m_queue;
    // Finds the first waiting call. This is the second element while the running call heads the
    // queue, or the first if Clear() has removed the running call.
    const auto next = std::ranges::find_if(queue, [&](const Call& it) { return it != self.m_running; });
    queue.insert(place == Place::Next ? next : queue.end(), std::make_shared<RESTCall>(std::move(call)));
    if (!self.m_running) self.SendHead();
}

void RESTQueue::SendHead() {
    // The reply holds its own pointer to the call, which keeps the call alive if Clear() empties
    // the queue meanwhile.
    const Call call = m_running = m_queue.front();
    const auto thenFinish = [&]<class Kind>(const Kind& callback) -> Http::ResponseCallback {
        // Wraps the callback in the same alternative of the variant, so the reply data keeps the
        // type that the caller asked for.
        return Kind{[call, callback](Http::Status status, const auto* data) {
            // Cleared before the callback runs, so that RESTPrediction doesn't count a change that
            // the callback may already be applying.
            call->predictionMetaData.reset();
            try {
                if (callback) callback(status, data);
            } catch (const std::exception& error) {
                // An exception must not escape here, or Finish would not be scheduled and the
                // queue would stay blocked.
                QVOutput::LogError(error.what());
            }
            Dispatcher::AddTask([status] { Shared<RESTQueue>().Finish(status); });
        }};
    };
    const Http::ResponseCallback reply = std::visit(thenFinish, call->callback);

    if (!call->body && call->noAuthorisation) Http::Get(call->uri, reply);
    else if (!call->body) RESTClient::GetWithAuthorization(call->uri, reply);
    else if (call->noAuthorisation) Http::Post(call->uri, *call->body, reply, call->timeOut);
    else RESTClient::PostWithAuthorization(call->uri, *call->body, reply, call->timeOut);
}

void RESTQueue::Finish(Http::Status status) {
    // Erases by pointer, so another call with equal contents stays. Nothing is erased if Clear()
    // has already removed the call.
    const bool wasQueued = std::erase(m_queue, std::exchange(m_running, {})) > 0;
    // After Clear(), the queue holds only calls added later, so the failure of the older call
    // doesn't drop them.
    if (wasQueued && status != Http::Status::Success) m_queue.clear();
    if (!m_queue.empty()) SendHead();
}
