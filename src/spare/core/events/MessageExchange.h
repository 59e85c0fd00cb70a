#pragma once
#include "core/systems/ProcessManager.h"
#include "spare/core/events/ExchangeHandle.h"
#include <typeindex>

namespace Quovell {

// Base class of message exchanges, which pass messages from publishers to subscribers. A TMessage is only the id of a
// message, such as an enumeration value or a Ref to an object. The contents are separate arguments.
template <class TMessage> class MessageExchangeBase : public PlainSystem {
public:
    MessageExchangeBase() {
        ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&MessageExchangeBase::OnShutdown>(this));
    }

    // Removes each MessageInfo whose message object has been destroyed, or whose exchange handle has been invalidated.
    void ReleaseCollectedMessageInfos() {
        Release([](const MessageInfo& info) {
            if constexpr (isObject) return !info.message || !info.handle->Valid();
            else return !info.handle->Valid();
        });
    }

protected:
    // Creates the handle if there is none.
    template <class Handle> std::shared_ptr<Handle> GetExchangeHandleInternal(const TMessage& message) {
        std::vector<MessageInfo>& channels = m_messageInfos[KeyOf(message)];
        for (const MessageInfo& info : channels)
            if (*info.handleType == typeid(Handle)) return std::static_pointer_cast<Handle>(info.handle);
        const std::shared_ptr<Handle> made(new Handle);
        channels.push_back({message, &typeid(Handle), made});
        return made;
    }

private:
    struct MessageInfo {
        TMessage message;
        const std::type_info* handleType;
        std::shared_ptr<IExchangeHandle> handle;
    };
    static constexpr bool isObject = requires(TMessage message) { message->InstanceId(); };
    using Key = std::conditional_t<isObject, std::int64_t, TMessage>;

    static decltype(auto) KeyOf(const TMessage& message) {
        if constexpr (isObject) return message ? Key(message->InstanceId()) : -1;
        else return (message);
    }
    void OnShutdown() {
        Release([](const MessageInfo&) { return true; });
    }
    void Release(const auto& isDue) {
        for (auto& [key, channels] : m_messageInfos)
            std::erase_if(channels, [&](const MessageInfo& info) {
                if (isDue(info)) info.handle->Invalidate();
                return !info.handle->Valid();
            });
        std::erase_if(m_messageInfos, [](const auto& entry) { return entry.second.empty(); });
    }

    std::unordered_map<Key, std::vector<MessageInfo>> m_messageInfos;
};

// An exchange whose messages can have any number of arguments:
//    exchange.SubscribeToMessage(Sound::Played, Bind<&Subtitles::Show>(this));
//    exchange.PublishMessage(Sound::Played, clip);
template <class TMessage> class MessageExchange : public MessageExchangeBase<TMessage> {
public:
    template <class... Arguments> auto GetExchangeHandle(const TMessage& message) {
        return this->template GetExchangeHandleInternal<ExchangeHandle<Arguments...>>(message);
    }
    // Subscribes the callback to messages with the same argument types. Returns the callback, for use with
    // UnsubscribeFromMessage.
    template <class... Arguments>
    auto SubscribeToMessage(const TMessage& message, MessageCallback<Arguments...> callback) {
        GetExchangeHandle<Arguments...>(message)->SubscribeToMessage(callback);
        return callback;
    }
    template <class... Arguments>
    bool UnsubscribeFromMessage(const TMessage& message, MessageCallback<Arguments...> callback) {
        return GetExchangeHandle<Arguments...>(message)->UnsubscribeFromMessage(callback);
    }
    template <class... Arguments> void PublishMessage(const TMessage& message, Arguments&... arguments) {
        GetExchangeHandle<Arguments...>(message)->PublishMessage(arguments...);
    }
};

template <class T> struct SubscribeHandleBoundCallbackArg {
    MessageCallback<T> callback;
    T object;
};

// An exchange whose messages have one argument or none. A subscriber can ask for all messages, or only for those in
// which the argument has a certain value.
template <class TMessage> class MessageExchangeBoundCallbackArg : public MessageExchangeBase<TMessage> {
public:
    template <class... T> auto GetExchangeHandle(const TMessage& message) {
        if constexpr (sizeof...(T) == 0) return this->template GetExchangeHandleInternal<ExchangeHandle<T...>>(message);
        else return this->template GetExchangeHandleInternal<ExchangeHandleBoundCallbackArg<T...>>(message);
    }
    template <class... T> auto SubscribeToMessage(const TMessage& message, MessageCallback<T...> callback) {
        GetExchangeHandle<T...>(message)->SubscribeToMessage(callback);
        return callback;
    }
    template <class... T> bool UnsubscribeFromMessage(const TMessage& message, MessageCallback<T...> callback) {
        return GetExchangeHandle<T...>(message)->UnsubscribeFromMessage(callback);
    }
    template <class T>
    SubscribeHandleBoundCallbackArg<T> SubscribeToMessage(const TMessage& message, const T& value,
                                                          MessageCallback<T> callback) {
        GetExchangeHandle<T>(message)->SubscribeToMessage(value, callback);
        return {callback, value};
    }
    template <class T>
    bool UnsubscribeFromMessage(const TMessage& message, const T& value, MessageCallback<T> callback) {
        return GetExchangeHandle<T>(message)->UnsubscribeFromMessage(value, callback);
    }
    template <class T> bool UnsubscribeFromMessage(const TMessage& message, SubscribeHandleBoundCallbackArg<T> bound) {
        return UnsubscribeFromMessage(message, bound.object, bound.callback);
    }

    void PublishMessage(const TMessage& message) { GetExchangeHandle(message)->PublishMessage(); }
    template <class T> void PublishMessage(const TMessage& message, T& value, MessageBroadcastType type) {
        GetExchangeHandle<T>(message)->PublishMessage(value, type);
    }
};

// An exchange in which each message is a struct. Subscribers choose messages by the type of the struct.
class MessageExchangeStruct : public MessageExchangeBase<std::type_index> {
public:
    template <class T> auto GetExchangeHandle() { return GetExchangeHandleInternal<ExchangeHandle<T>>(typeid(T)); }
    template <class T> auto SubscribeToMessage(MessageCallback<T> callback) {
        GetExchangeHandle<T>()->SubscribeToMessage(callback);
        return callback;
    }
    template <class T> bool UnsubscribeFromMessage(MessageCallback<T> callback) {
        return GetExchangeHandle<T>()->UnsubscribeFromMessage(callback);
    }
    template <class T> void PublishMessage(T& data) { GetExchangeHandle<T>()->PublishMessage(data); }
    template <class T> void PublishMessage() {
        T blank{};
        PublishMessage(blank);
    }
};

}
