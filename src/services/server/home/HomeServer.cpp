/*
 * Answers logins, uploads of saves and deletions of accounts, with one JSON file for each account.
 * Answer finds the endpoint in a table, checks the signature, parses the body and calls the
 * endpoint's function with the path of the account's file. LogIn and KeepSave both start from
 * ReadRecord, but only KeepSave writes the record back. The record's data version decides whether
 * an upload is accepted, and rises with each accepted one.
 */
#include "services/server/home/HomeServer.h"
#include "common/messages/MessageJson.h"
#include "common/messages/schema/LoginMessages.h"
#include "core/json/JSONSerializer.h"
#include "engine/base/StartupTask.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/Endpoints.h"
#include "services/server/home/EventCalendar.h"
#include "services/server/http/RESTClient.h"

using namespace GameServerAPI;

namespace {

const StartupTask openServer(StartupTask::ProgramStart, &HomeServer::Open);

constexpr int ok = 200, badRequest = 400, forbidden = 403, notFound = 404, serverError = 500;

// The file of an account contains a LoginResult. Only the fields that ReadRecord copies are used.
using Record = LoginResult;

template <class Message> std::string ToJson(const Message& message) {
    return JSONSerializer::Encode(MessageJson::EncodeJson(message).value());
}

template <class Message> Result<Message> FromJson(std::string_view text) {
    const auto object = JSONSerializer::DecodeObject(text);
    return object ? MessageJson::DecodeJson<Message>(*object) : Failure("it is no JSON object");
}

// The reason goes only to the log. The client gets the bare code.
HttpResponse Fail(std::string_view reason) {
    LogWarning("The home server has failed: {}", reason);
    return {.code = serverError};
}

std::string DamagedPath(std::string_view file) { return fmt::format("{}.damaged", file); }

// Reads the file of a player's account. If the file is missing or damaged, returns an empty record. A damaged file is
// renamed.
Result<Record> ReadRecord(const std::string& file) {
    if (!Files::Exists(file)) return Record();
    const Result<std::string> text = Files::ReadText(file);
    // A file that exists but can't be read is an error, not an empty record. Otherwise KeepSave
    // could write a new record over a save that is still there.
    if (!text) return Failure(text.error());
    const Result<Record> read = FromJson<Record>(*text);
    if (!read) {
        LogWarning("The home server moves {} aside: {}", file, read.error());
        // If the damaged file can't be renamed, the request fails, so that no upload replaces it.
        if (const Result<> moved = Files::Move(file, DamagedPath(file)); !moved) return Failure(moved.error());
        return Record();
    }
    // KeepSave writes back what is returned here. A field that is not copied is therefore lost
    // from the file at the next upload.
    return Record{.saveState = read->saveState,
                  .lastSynced = read->lastSynced,
                  .banned = read->banned,
                  .isPayingUser = read->isPayingUser,
                  .enforceServerSave = read->enforceServerSave,
                  .clientDataVersion = read->clientDataVersion};
}

// Returns at least 1, even if the device's clock is set to a time before 1970.
std::int64_t Now() { return std::max<std::int64_t>(DateTime::UtcNow().UnixSeconds(), 1); }

// Creates no file: a new player's account is first stored by KeepSave. The account id, the time
// and the events are set anew for each reply.
HttpResponse LogIn(const UpdateCloudSave& request, const std::string& file) {
    Result<Record> result = ReadRecord(file);
    if (!result) return Fail(result.error());
    result->accountId = request.accountId;
    result->serverTime = Now();
    if (ServiceSettings::homeEvents()) {
        const std::vector<GameServerAPI::Event> events = EventCalendar::EventsAt(DateTime::UtcNow());
        result->events.emplace(events.begin(), events.end());
    }
    return {.code = ok, .body = ToJson(*result)};
}

// If the stored version is 7, an upload with version 7 is stored as version 8, and the reply tells
// the client that number. A second device that still sends 7 is then refused: it gets the code 200
// too, but with an empty result, and the file stays as it is.
HttpResponse KeepSave(const UpdateCloudSave& request, const std::string& file) {
    if (!request.saveState) return {.code = badRequest};
    Result<Record> record = ReadRecord(file);
    if (!record) return Fail(record.error());
    // Refuse the upload if another device has uploaded a save that this device has not seen.
    if (request.clientDataVersion != record->clientDataVersion)
        return {.code = ok, .body = ToJson(UpdateCloudSaveResult())};
    record->saveState = request.saveState;
    record->lastSynced = Now();
    // Adds as an unsigned number, because overflow of a signed one is undefined. The largest value
    // wraps round to the smallest.
    record->clientDataVersion = std::int64_t(std::uint64_t(record->clientDataVersion) + 1);
    record->enforceServerSave = false;
    // The new version is reported only after the file has been written, so the client doesn't
    // count a save as stored when it isn't.
    if (const Result<> written = Files::Write(file, ToJson(*record)); !written) return Fail(written.error());
    return {.code = ok,
            .body = ToJson(
                UpdateCloudSaveResult{.syncTime = record->lastSynced, .newDataVersion = record->clientDataVersion})};
}

// Also deletes the copy that ReadRecord may have set aside, since it can contain the player's
// data.
HttpResponse Forget(const UpdateCloudSave&, const std::string& file) {
    for (const std::string& path : {file, DamagedPath(file)})
        if (const Result<> deleted = Files::Delete(path); !deleted) return Fail(deleted.error());
    return {.code = ok, .body = "{}"};
}

// This server's endpoints, each with the function that answers its requests.
const struct {
    Endpoints endpoint;
    HttpResponse (*answer)(const UpdateCloudSave& request, const std::string& file);
} services[] = {
    {Endpoints::LoginAccount, LogIn}, {Endpoints::UpdateCloudSave, KeepSave}, {Endpoints::DeleteAccount, Forget}};

}

// A setting that Urls::IsPrivate rejects doesn't count as an external server, so the result is
// then true as well.
bool HomeServer::IsAlone() {
    const std::string& server = ServiceSettings::gameServer();
    return server == address || !Urls::IsPrivate(server);
}

// The data folder is looked up for each request, not once at the start.
void HomeServer::Open() {
    AnswerLocally(address, [](const LocalRequest& request) {
        return Answer(request, Paths::Join(Folders::Data(), "home-server"));
    });
}

HttpResponse HomeServer::Answer(const LocalRequest& request, std::string_view folder) {
    // Only the end of the address is compared, so the host in front of the path doesn't matter.
    const auto service =
        std::ranges::find_if(services, [&](const auto& it) { return request.address.ends_with(PathOf(it.endpoint)); });
    if (service == std::end(services) || !request.body) return {.code = notFound};

    // The signature covers the exact text of the body, so it is checked before parsing. RESTClient
    // sends it in the header "s".
    const auto signature = request.headers.find("s");
    if (signature == request.headers.end() || signature->second != RESTClient::Signature(*request.body))
        return {.code = forbidden};

    // Parse all requests, even a login, as an UpdateCloudSave: this message has all fields that the home server needs.
    const Result<UpdateCloudSave> fields = FromJson<UpdateCloudSave>(*request.body);
    // Without an id there is no file name for the account.
    if (!fields || fields->accountId.value_or("").empty()) return {.code = badRequest};
    return service->answer(*fields, Paths::Join(folder, Urls::EscapePart(*fields->accountId) + ".json"));
}
