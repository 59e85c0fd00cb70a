#pragma once
#include "core/json/JSONSerializer.h"
#include "engine/io/Files.h"
#include "services/server/cloudsave/SaveState.h"
#include "services/server/home/HomeServer.h"
#include "services/server/http/RESTClient.h"
#include "support/TemporaryFolder.h"

// The game's built-in server (HomeServer) with its own data folder, and with all the ways in which a real server can
// fail.
class MoodyServer {
public:
    enum class Mood { Well, Unreachable, StoresAndSaysNothing, Fails, CutsItsReply };

    // Answers the requests of the current world. Call it again in each new world.
    void Open() {
        AnswerLocally(HomeServer::address, [this](const LocalRequest& request) { return Answer(request); });
    }

    std::string FileOf(std::string_view account) const { return m_folder / fmt::format("{}.json", account); }
    // Changes an account's file as an operator might: Edit("local", R"("Banned":true)").
    void Edit(std::string_view account, std::string_view field) const {
        std::string text = Files::Read(FileOf(account)).value();
        Files::Write(FileOf(account), text.insert(text.rfind('}'), fmt::format(", {}", field))).value();
    }
    // Returns a property from the account's cloud save, or an empty text if there is none.
    std::string Kept(std::string_view property, std::string_view account = "local") const {
        const auto record = JSONSerializer::DecodeObject(Files::Read(FileOf(account)).value_or("{}"));
        const PropertyList save = SaveState::Decode(record->GetString("SaveState")).value_or(PropertyList());
        return save.Find(property) ? save.Find(property)->value : "";
    }

    Mood logins = Mood::Well, others = Mood::Well;
    std::optional<HttpResponse> fixedAnswer;  // the answer to every request
    std::optional<HttpResponse> uploadAnswer; // the answer to uploads, which are then not stored
    bool hasOwnNames = false;                 // names the account "account-local" instead of "local"
    std::vector<LocalRequest> requests;

private:
    std::optional<HttpResponse> Answer(LocalRequest request) {
        requests.push_back(request);
        if (fixedAnswer) return fixedAnswer;
        if (uploadAnswer && request.address.ends_with("updateCloudSave")) return uploadAnswer;
        const Mood mood = request.address.ends_with("login") ? logins : others;
        if (mood == Mood::Unreachable) return {};
        if (mood == Mood::Fails) return HttpResponse{.code = 500};

        constexpr std::string_view openId = R"("AccountId":")", ownName = R"("AccountId":"account-)";
        if (hasOwnNames) {
            request.body = ReplaceAll(*request.body, ownName, openId);
            request.headers["s"] = RESTClient::Signature(*request.body);
        }
        HttpResponse response = HomeServer::Answer(request, m_folder.Path());
        if (hasOwnNames) response.body = ReplaceAll(response.body, openId, ownName);
        if (mood == Mood::StoresAndSaysNothing) return {};
        if (mood == Mood::CutsItsReply) response.body.resize(response.body.size() / 2);
        return response;
    }

    TemporaryFolder m_folder;
};
