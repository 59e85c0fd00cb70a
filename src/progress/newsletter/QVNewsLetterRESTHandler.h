#pragma once
#include "common/messages/MessageCodec.h"
#include "services/server/http/RESTDispatch.h"

// Decodes the replies of the newsletter service. Has its own OnError, so that errors of this service aren't taken for
// errors of the game server.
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
