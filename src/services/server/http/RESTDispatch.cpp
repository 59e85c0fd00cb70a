#include "services/server/http/RESTDispatch.h"
#include "common/messages/ErrorTypes.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageJson.h"
#include "core/logging/QVOutput.h"

namespace {

using Status = RESTDispatch::Status;
using ErrorSeverity = ZoltVrisk::Server::Severity;

// Codes for errors that the game itself finds in a server's reply. All other error codes are sent by the server.
constexpr int undecodableCode = 1, badStatusCode = 2;

std::string WhyThereIsNoData(Status status) {
    const std::string& uri = HTTPRequestBehaviour::LastUri();
    if (uri.empty()) return "No URI specified. Are you connected to the server?";
    switch (status) {
    case Status::Timeout: return fmt::format("[{}] HTTP request timed out before server responded.", uri);
    case Status::Success: return fmt::format("[{}] HTTP server gave 'Success' code but response data was empty.", uri);
    case Status::Forbidden: return fmt::format("[{}] HTTP request was forbidden", uri);
    case Status::LoginTimeOut: return fmt::format("[{}] HTTP refused. Access Token invalid", uri);
    default: return fmt::format("[{}] HTTP server returned bad status code: {}", uri, ToText(status));
    }
}

}

void RESTDispatch::LogNoData(Status status) { QVOutput::LogError(WhyThereIsNoData(status)); }

void RESTDispatch::LogUndecodable(Status status, std::string_view reason) {
    if (status != Status::Success)
        return QVOutput::LogError("HTTP server returned invalid response data and a bad status code: {}",
                                  ToText(status));
    QVOutput::LogError("HTTP server gave 'Success' code but response data could not be parsed. Decoding exception: {}",
                       reason);
}

void RESTDispatch::LogBadStatus(Status status) {
    QVOutput::LogError(
        "HTTP server returned valid response data, but a bad status code with error code: ({}) and no error detail.",
        ToText(status));
}

bool RESTDispatch::AcceptData(Status status, bool hasData) {
    if (hasData) return true;
    LogNoData(status);
    OnError().Invoke(status, nullptr);
    return false;
}

bool RESTDispatch::RefuseDecoding(Status status, std::string_view reason) {
    LogUndecodable(status, reason);
    const GameServerAPI::ServerError error{.code = undecodableCode, .severity = int(ErrorSeverity::Fatal)};
    OnError().Invoke(status, &error);
    return false;
}

bool RESTDispatch::ReadBinary(Status status, const std::string* data, const MessageType& type, void* message) {
    return AcceptData(status, data) && AcceptDecoding(status, MessageCodec::DecodeInto(type, message, *data));
}

bool RESTDispatch::AcceptStatus(Status status) {
    if (status == Status::Success) return true;
    LogBadStatus(status);
    const GameServerAPI::ServerError error{.code = badStatusCode};
    OnError().Invoke(status, &error);
    return false;
}

void RESTDispatch::ReportServerError(Status status, const GameServerAPI::ServerError& error) {
    const auto severity = ErrorSeverity(error.severity);
    const bool isGrave = severity == ErrorSeverity::Error || severity == ErrorSeverity::Fatal;
    if (isGrave && status != Status::LoginTimeOut)
        QVOutput::LogError(error.msg.value_or(Enums::EnumExtentions::GetString(Enums::ErrorTypes(error.code))));
    OnError().Invoke(status, &error);
}
