#pragma once
#include "common/messages/MessageJson.h"
#include "common/messages/schema/AccountMessages.h"
#include "core/events/FastAction.h"
#include "core/json/JSONSerializer.h"
#include "services/server/http/HTTPRequestBehaviour.h"

namespace ZoltVrisk::Server {
ENUMERATION(Severity, Unknown, Trace, Debug, Info, Warn, Error, Fatal, Important)
}

// Turns replies of the game server into result messages. Reports each failure to the OnError listeners. Never logs a
// whole reply, because it can contain the player's save.
class RESTDispatch {
public:
    using Status = HTTPRequestBehaviour::Status;

    // Listeners get the server's error record, or null if the reply could not be read.
    static FastAction<Status, const GameServerAPI::ServerError*>& OnError() { return Shared<RESTDispatch>().m_onError; }

    // JSON replies with more values are rejected, because parsing them would need hundreds of MB. Valid replies have
    // far fewer values.
    static constexpr int mostValues = 500'000;
    // Can run on any thread. Returns nothing if the text is not a JSON object.
    template <class Message> static std::optional<Result<Message>> ReadJson(std::string_view text) {
        if (std::ranges::count(text, ',') > mostValues) return {};
        const auto object = Quovell::JSONSerializer::DecodeObject(text);
        if (!object) return {};
        return MessageJson::DecodeJson<Message>(*object);
    }
    // Returns the message from a JSON reply, or nothing after a failure. The caller must check the message's field
    // `err`, in which the server reports errors.
    template <class Message>
    static std::optional<Message> JsonResponseHandler(Status status, std::optional<Result<Message>> read) {
        if (!AcceptData(status, read.has_value()) || !AcceptDecoding(status, *read) || !AcceptStatus(status)) return {};
        return **std::move(read);
    }
    // Returns the message from a binary reply, or nothing after a failure. If the server has reported an error, the
    // message contains it in the field `err`.
    template <class Message>
    static std::optional<Message> BinaryResponseHandler(Status status, const std::string* data) {
        Message message;
        if (!ReadBinary(status, data, Message::s_type, &message)) return {};
        if (message.err) ReportServerError(status, *message.err);
        else if (!AcceptStatus(status)) return {};
        return message;
    }

    // LogNoData, LogUndecodable and LogBadStatus write an error about a failed request to the log. They are public
    // because the newsletter's client calls them.
    static void LogNoData(Status status);
    static void LogUndecodable(Status status, std::string_view reason);
    static void LogBadStatus(Status status);

private:
    static bool AcceptData(Status status, bool hasData);
    template <class Message> static bool AcceptDecoding(Status status, const Result<Message>& read) {
        return read || RefuseDecoding(status, read.error());
    }
    static bool RefuseDecoding(Status status, std::string_view reason);
    static bool ReadBinary(Status status, const std::string* data, const MessageType& type, void* message);
    static bool AcceptStatus(Status status);
    static void ReportServerError(Status status, const GameServerAPI::ServerError& error);

    FastAction<Status, const GameServerAPI::ServerError*> m_onError;
};
