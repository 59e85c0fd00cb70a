#pragma once
#include "core/Engine.h"

namespace Quovell {

// Takes arguments by reference. If a subscriber changes them, later subscribers and the publisher see the change.
template <class... Arguments> using MessageCallback = Callback<void(Arguments&...)>;

// Gives access to the subscribers of one message. Code that often publishes this message can keep the handle instead of
// looking it up each time.
class IExchangeHandle : public Tracked {
public:
    // An invalid handle has no subscribers, and never becomes valid again.
    bool Valid() const { return m_valid; }
    virtual void Invalidate() { m_valid = false; }

protected:
    // Logs an error with the subscriber if it returns false.
    template <class Subscriber> bool AcceptsSubscriber(const Subscriber& subscriber) const {
        if (!m_valid) Refuse(FullName<Subscriber>(), subscriber.Method(), subscriber.Target());
        return m_valid;
    }

private:
    static void Refuse(std::string_view subscriber, const void* method, const void* target);

    bool m_valid = true;
};

// A list of subscribers that may change while a message is being published. The message still goes to the subscribers
// that were in the list when the publishing started.
template <class Subscriber> class SubscriberList {
public:
    using Snapshot = std::shared_ptr<const std::vector<Subscriber>>;

    void Add(const Subscriber& subscriber) {
        std::vector<Subscriber> changed = *m_all;
        changed.push_back(subscriber);
        Become(std::move(changed));
    }
    // Removes `subscriber` once, even if it is in the list twice. Returns false if it is not in the list.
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
    // A callback that subscribes twice is called twice. A subscriber that is destroyed need not unsubscribe.
    void SubscribeToMessage(const TDelegate& subscriber) {
        if (AcceptsSubscriber(subscriber)) m_subscribers.Add(subscriber);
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

// A handle for messages with one argument. A subscriber can ask for all messages, or only for those in which the
// argument has a certain value.
template <class T> class ExchangeHandleBoundCallbackArg : public ExchangeHandleBase<MessageCallback<T>> {
public:
    using Base = ExchangeHandleBase<MessageCallback<T>>;
    using Base::SubscribeToMessage, Base::UnsubscribeFromMessage;

    void SubscribeToMessage(const T& value, const MessageCallback<T>& subscriber) {
        if (this->AcceptsSubscriber(subscriber)) m_bound[value].Add(subscriber);
    }
    bool UnsubscribeFromMessage(const T& value, const MessageCallback<T>& subscriber) {
        return m_bound.contains(value) && m_bound.at(value).Remove(subscriber);
    }
    // First calls the subscribers that want all values, then those that want only this `value`. With `type`, the caller
    // can leave out one of the two groups.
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
