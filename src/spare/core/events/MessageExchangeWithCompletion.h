#pragma once
#include "spare/core/events/CompletionTracker.h"
#include "spare/core/events/MessageExchange.h"

namespace Quovell {

using CompletedCallback = CompletionTracker::Completed;
// Receives the arguments of the message, and a function that the subscriber must call when it has finished.
template <class... Arguments> using MessageCallbackWithCompletion = Callback<void(Arguments&..., CompletedCallback)>;

template <class... Arguments>
class ExchangeHandleWithCompletion : public ExchangeHandleBase<MessageCallbackWithCompletion<Arguments...>> {
public:
    // Sends a message to all subscribers. Calls `finished` when all of them have finished, or after `timeoutMs`
    // milliseconds. If Invalidate() is called before that, `finished` is never called.
    void PublishMessage(Callback<void()> finished, int timeoutMs, Arguments&... arguments) {
        const auto subscribers = this->m_subscribers.All();
        const int count = int(subscribers->size());
        if (count == 0) return finished();

        const int id = m_tracker.Begin(count, [subscribers](int i) { return bool((*subscribers)[i]); }, finished);
        // Start the time-out at the end of this function, even if a subscriber's callback throws an exception.
        const Finally wait([&] { m_tracker.RunTimeout(id, timeoutMs); });
        for (int i = 0; i < count; ++i) (*subscribers)[i](arguments..., {m_tracker, id, i});
    }
    void EnableDebugInformation(bool enable) { m_tracker.EnableDebugInformation(enable); }
    void Invalidate() override {
        ExchangeHandleWithCompletion::ExchangeHandleBase::Invalidate();
        m_tracker.Invalidate();
    }

private:
    CompletionTracker m_tracker;
};

// An exchange that notifies the publisher when all subscribers have handled a message. Here, `allOpen` is called when
// all doors are open, or after 500 milliseconds:
//    exchange.SubscribeToMessage<int>(message, Bind<&Door::Open>(this));
//    exchange.PublishMessage(message, allOpen, /*timeoutMs=*/500, speed);
template <class TMessage> class MessageExchangeWithCompletion : public MessageExchangeBase<TMessage> {
public:
    explicit MessageExchangeWithCompletion(bool includeDebugInformation = false)
        : m_includeDebugInformation(includeDebugInformation) {}

    template <class... Arguments> auto GetExchangeHandle(const TMessage& message) {
        auto handle = this->template GetExchangeHandleInternal<ExchangeHandleWithCompletion<Arguments...>>(message);
        if (m_includeDebugInformation) handle->EnableDebugInformation(true);
        return handle;
    }
    template <class... Arguments>
    auto SubscribeToMessage(const TMessage& message,
                            std::type_identity_t<MessageCallbackWithCompletion<Arguments...>> callback) {
        GetExchangeHandle<Arguments...>(message)->SubscribeToMessage(callback);
        return callback;
    }
    template <class... Arguments>
    bool UnsubscribeFromMessage(const TMessage& message,
                                std::type_identity_t<MessageCallbackWithCompletion<Arguments...>> callback) {
        return GetExchangeHandle<Arguments...>(message)->UnsubscribeFromMessage(callback);
    }
    template <class... Arguments>
    void PublishMessage(const TMessage& message, Callback<void()> finished, int timeoutMs, Arguments&... arguments) {
        GetExchangeHandle<Arguments...>(message)->PublishMessage(finished, timeoutMs, arguments...);
    }

private:
    const bool m_includeDebugInformation;
};

}
