#pragma once
#include "common/messages/MessageCodec.h"
#include "services/server/http/RESTDispatch.h"

// Turns the replies of the newsletter's service into messages. Its failures are logged like those of the game server,
// but announced apart from them, for they say nothing about the session there.
class QVNewsLetterRESTHandler {
public:
    using Status = HTTPRequestBehaviour::Status;
    ENUMERATION(ResponseErrorTypes, None, ResponseDecodingError, Unknown)

    static FastAction<Status, ResponseErrorTypes>& OnError() { return Shared<QVNewsLetterRESTHandler>().m_onError; }

    template <class Message>
    static std::optional<Message> BinaryResponseHandler(Status status, const std::string* data) {
        Message message;
        if (!Read(status, data, Message::s_type, &message)) return {};
        return message;
    }

private:
    static bool Read(Status status, const std::string* data, const MessageType& type, void* message);

    FastAction<Status, ResponseErrorTypes> m_onError;
};
