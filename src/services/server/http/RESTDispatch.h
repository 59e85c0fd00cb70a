#pragma once
#include "common/messages/MessageJson.h"
#include "common/messages/schema/AccountMessages.h"
#include "core/events/FastAction.h"
#include "core/json/JSONSerializer.h"
#include "services/server/http/HTTPRequestBehaviour.h"

namespace ZoltVrisk::Server {
ENUMERATION(Severity, Unknown, Trace, Debug, Info, Warn, Error, Fatal, Important)
}

// Turns the game server's replies into result messages. Every failure is logged, never with the reply's text, and
// announced; the caller only sees that there is no result.
class RESTDispatch {
public:
    using Status = HTTPRequestBehaviour::Status;

    // With the error record, or none if there was no reply to read.
    static FastAction<Status, const GameServerAPI::ServerError*>& OnError() { return Shared<RESTDispatch>().m_onError; }

    // A long reply is long because of the save in it. As many values would take hundreds of MB.
    static constexpr int mostValues = 500'000;
    // On any thread. None for a text that is no JSON object.
    template <class Message> static std::optional<Result<Message>> ReadJson(std::string_view text) {
        if (std::ranges::count(text, ',') > mostValues) return {};
        const auto object = Quovell::JSONSerializer::DecodeObject(text);
        if (!object) return {};
        return MessageJson::DecodeJson<Message>(*object);
    }
    // With what ReadJson has found. The result's own error record is left to the caller.
    template <class Message>
    static std::optional<Message> JsonResponseHandler(Status status, std::optional<Result<Message>> read) {
        if (!AcceptData(status, read.has_value()) || !AcceptDecoding(status, *read) || !AcceptStatus(status)) return {};
        return **std::move(read);
    }
    // A result with an error record is announced and given back, whatever the status.
    template <class Message>
    static std::optional<Message> BinaryResponseHandler(Status status, const std::string* data) {
        Message message;
        if (!ReadBinary(status, data, Message::s_type, &message)) return {};
        if (message.err) ReportServerError(status, *message.err);
        else if (!AcceptStatus(status)) return {};
        return message;
    }

    // The words for each failure, which the newsletter shares.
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
