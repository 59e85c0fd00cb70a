#pragma once
#include "spare/core/events/CompletionTracker.h"
#include "spare/core/events/MessageExchange.h"

namespace Quovell {

using CompletedCallback = CompletionTracker::Completed;
// The subscriber gets what is published, and last what he calls when he has finished with it.
template <class... Arguments> using MessageCallbackWithCompletion = Callback<void(Arguments&..., CompletedCallback)>;

template <class... Arguments>
class ExchangeHandleWithCompletion : public ExchangeHandleBase<MessageCallbackWithCompletion<Arguments...>> {
public:
    // `finished` is called once, at once if nobody has subscribed; never if the handle becomes invalid before.
    void PublishMessage(Callback<void()> finished, int timeoutMs, Arguments&... arguments) {
        const auto subscribers = this->m_subscribers.All();
        const int count = int(subscribers->size());
        if (count == 0) return finished();

        const int id = m_tracker.Begin(count, [subscribers](int i) { return bool((*subscribers)[i]); }, finished);
        const Finally wait([&] { m_tracker.RunTimeout(id, timeoutMs); }); // also when a subscriber fails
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

// An exchange for work that subscribers finish later.
//   exchange.SubscribeToMessage<int>(message, Bind<&Door::Open>(this));    exchange.PublishMessage(message, allOpen,
//   500, speed);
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
