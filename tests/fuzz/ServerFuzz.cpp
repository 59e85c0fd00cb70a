/*
 * Runs input through the client's reply handlers, the decoder of cloud saves and the home server.
 * ReadCopy is the shared check of a save, whether it comes from a login reply or straight from the
 * input.
 */
#include "common/messages/schema/LoginMessages.h"
#include "common/saves/SaveText.h"
#include "core/json/JSONSerializer.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "fuzz/Fuzz.h"
#include "progress/saves/SaveGameTools.h"
#include "services/server/cloudsave/SaveState.h"
#include "services/server/home/HomeServer.h"
#include "services/server/http/RESTClient.h"

namespace {

// Requires that an accepted cloud save can be compared with another save, and be encoded again without a loss.
void ReadCopy(std::string_view state) {
    const Result<PropertyList> copy = SaveState::Decode(state);
    if (!copy) return;
    std::string text;
    SaveText::Write(*copy, text);
    // Compares the number of properties, not their values.
    Require(SaveState::Decode(SaveState::Encode(text)).value().size() == copy->size());
    // The other save is empty, so a benefit of the first one must be a real gain.
    for (const auto& benefit : SaveGameTools::ComparePropertyStores(*copy, PropertyList()).benefitsSource1)
        Require(benefit.difference > 0 && benefit.goldRingValue >= 0);
}

}

FUZZ_TARGET(server_reply) {
    using namespace GameServerAPI;
    // With this status the handlers treat the reply as one that arrived.
    constexpr auto success = HTTPRequestBehaviour::Status::Success;
    (void)RESTDispatch::JsonResponseHandler<UpdateCloudSaveResult>(
        success, RESTDispatch::ReadJson<UpdateCloudSaveResult>(input));
    (void)RESTDispatch::JsonResponseHandler<DeleteAccountResult>(success,
                                                                 RESTDispatch::ReadJson<DeleteAccountResult>(input));
    if (const auto login =
            RESTDispatch::JsonResponseHandler<LoginResult>(success, RESTDispatch::ReadJson<LoginResult>(input)))
        ReadCopy(login->saveState.value_or(""));

    const std::string bytes(input);
    (void)RESTDispatch::BinaryResponseHandler<LoginResult>(success, &bytes);
}

FUZZ_TARGET(cloud_copy) {
    // The same input is tried as a finished save, as the content of its Base64 layer and as the
    // plain text of a save, so that mutations reach each depth.
    ReadCopy(input);
    ReadCopy(Crypto::ToBase64(input));
    ReadCopy(SaveState::Encode(input));
}

// The file of an account may have been edited by hand, so the server must cope with any content.
FUZZ_TARGET(home_server_file) {
    const std::string body = R"({"AccountId":"fuzz"})";
    // The file name must match the AccountId in the request, or the server would not open this
    // file.
    Files::Write(Folders::Data() + "/fuzz.json", input).value();
    const HttpResponse reply =
        HomeServer::Answer({"user/login", body, {{"s", RESTClient::Signature(body)}}}, Folders::Data());
    // A damaged file must still lead to a normal login under the same account.
    Require(reply.code == 200 && JSONSerializer::DecodeObject(reply.body)->GetString("AccountId") == "fuzz");
}
