#pragma once
#include "core/Engine.h"

namespace Quovell {

// A subscriber may change what is published: those after him and the publisher see it.
template <class... Arguments> using MessageCallback = Callback<void(Arguments&...)>;

// One channel of an exchange. Who keeps it publishes without a search. Once invalid, it stays so and has no
// subscribers.
class IExchangeHandle : public Tracked {
public:
    bool Valid() const { return m_valid; }
    virtual void Invalidate() { m_valid = false; }

protected:
    bool AcceptsSubscribers() const; // logs if not

private:
    bool m_valid = true;
};

// A change makes a new list. So a publish calls those who were there when it began, whatever they do meanwhile.
template <class Subscriber> class SubscriberList {
public:
    using Snapshot = std::shared_ptr<const std::vector<Subscriber>>;

    void Add(const Subscriber& subscriber) {
        std::vector<Subscriber> changed = *m_all;
        changed.push_back(subscriber);
        Become(std::move(changed));
    }
    // The first that is equal.
    bool Remove(const Subscriber& subscriber) {
        std::vector<Subscriber> changed = *m_all;
        const auto found = std::ranges::find(changed, subscriber);
        if (found == changed.end()) return false;
        changed.erase(found);
        Become(std::move(changed));
        return true;
    }
    Snapshot All() const { return m_all; }

private:
    void Become(std::vector<Subscriber> all) {
        std::erase_if(all, [](const Subscriber& subscriber) { return !subscriber; });
        m_all = std::make_shared<const std::vector<Subscriber>>(std::move(all));
    }

    Snapshot m_all = std::make_shared<const std::vector<Subscriber>>();
};

template <class TDelegate> class ExchangeHandleBase : public IExchangeHandle {
public:
    // Who subscribes twice is called twice. Nobody needs to unsubscribe before he goes.
    void SubscribeToMessage(const TDelegate& subscriber) {
        if (AcceptsSubscribers()) m_subscribers.Add(subscriber);
    }
    bool UnsubscribeFromMessage(const TDelegate& subscriber) { return m_subscribers.Remove(subscriber); }
    void Invalidate() override {
        IExchangeHandle::Invalidate();
        m_subscribers = {};
    }

protected:
    SubscriberList<TDelegate> m_subscribers;
};

template <class... Arguments> class ExchangeHandle : public ExchangeHandleBase<MessageCallback<Arguments...>> {
public:
    void PublishMessage(Arguments&... arguments) const {
        const auto subscribers = this->m_subscribers.All();
        for (const MessageCallback<Arguments...>& subscriber : *subscribers) subscriber(arguments...);
    }
};

FLAG_ENUMERATION(MessageBroadcastType, Unbound = 1, Bound = 2, Both = 3)

// Also has subscribers who are bound to one value, and hear of no other.
template <class T> class ExchangeHandleBoundCallbackArg : public ExchangeHandleBase<MessageCallback<T>> {
public:
    using Base = ExchangeHandleBase<MessageCallback<T>>;
    using Base::SubscribeToMessage, Base::UnsubscribeFromMessage;

    void SubscribeToMessage(const T& value, const MessageCallback<T>& subscriber) {
        if (this->AcceptsSubscribers()) m_bound[value].Add(subscriber);
    }
    bool UnsubscribeFromMessage(const T& value, const MessageCallback<T>& subscriber) {
        return m_bound.contains(value) && m_bound.at(value).Remove(subscriber);
    }
    // The unbound ones first.
    void PublishMessage(T& value, MessageBroadcastType type) const {
        const auto bound = HasFlag(type, MessageBroadcastType::Bound) ? m_bound.find(value) : m_bound.end();
        for (const auto& subscribers :
             {HasFlag(type, MessageBroadcastType::Unbound) ? this->m_subscribers.All() : nullptr,
              bound != m_bound.end() ? bound->second.All() : nullptr})
            if (subscribers)
                for (const MessageCallback<T>& subscriber : *subscribers) subscriber(value);
    }
    void Invalidate() override {
        Base::Invalidate();
        m_bound.clear();
    }

private:
    std::unordered_map<T, SubscriberList<MessageCallback<T>>> m_bound;
};

}
