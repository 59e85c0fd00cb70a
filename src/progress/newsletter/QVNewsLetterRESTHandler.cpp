#include "progress/newsletter/QVNewsLetterRESTHandler.h"

bool QVNewsLetterRESTHandler::Read(Status status, const std::string* data, const MessageType& type, void* message) {
    if (!data) {
        RESTDispatch::LogNoData(status);
        OnError().Invoke(status, ResponseErrorTypes::None);
    } else if (const Result<> decoded = MessageCodec::DecodeInto(type, message, *data); !decoded) {
        RESTDispatch::LogUndecodable(status, decoded.error());
        OnError().Invoke(status, ResponseErrorTypes::ResponseDecodingError);
    } else if (status != Status::Success) {
        RESTDispatch::LogBadStatus(status);
        OnError().Invoke(status, ResponseErrorTypes::Unknown);
    } else {
        return true;
    }
    return false;
}
