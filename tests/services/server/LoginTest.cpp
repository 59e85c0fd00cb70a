/*
 * Checks what a login changes on a simulated device: connection, status, account id, save and
 * announced events. Several tests set m_server.fixedAnswer, which answers every request until it
 * is replaced or reset, and then log in through Boot or through SwitchOn and Client().Login(). An
 * ExpectedErrors object must be alive while a test provokes errors. The last two tests need no
 * login: they ask HomeServer directly and check the message codec.
 */
#include "common/AppModes.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/LoginMessages.h"
#include "common/time/TimeValidation.h"
#include "engine/io/Crypto.h"
#include "engine/io/Disk.h"
#include "services/analytics/PayloadDataProvider.h"
#include "services/server/DeviceTest.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/http/RESTClient.h"

namespace {

using testing::ElementsAre;
using Status = VriskServer::Status;
using LoginTest = DeviceTest;

TEST_F(LoginTest, WithoutAUsableAddressNothingIsSentAndTheAttemptIsStillAnnounced) {
    for (const std::string address : {"", "http://server.zoltvrisk.invalid/"}) {
        const ExpectedErrors errors;
        ServiceSettings::gameServer.Set(address);
        Boot();
        EXPECT_FALSE(IsConnected());
        // The count is 1 on the second pass too, so it covers just the events since the latest
        // Boot.
        EXPECT_EQ(m_events->Count("VriskServerConnectionAttempt"), 1);
        EXPECT_EQ(m_events->Count("GameDataUpdated"), 2);
        EXPECT_EQ(errors.Texts().size(), address.empty() ? 0u : 1u);
    }
}

TEST_F(LoginTest, NoBadReplyCountsAsALoginOrTouchesTheSave) {
    // This login succeeds as "local". The 7 rings and the digest of that id must outlast each
    // failure below.
    Boot();
    Earn(rings, 7);
    // The code decides before the body: 302 brings a complete account record and is still an
    // UnknownError, while the replies with code 200 fail because their JSON is unreadable.
    const std::pair<HttpResponse, Status> cases[] = {
        {{.code = 200, .body = "<html>"}, Status::MalformedResponse},
        {{.code = 200, .body = R"({"AccountId":"lo)"}, Status::MalformedResponse},
        {{.code = 302, .body = R"({"AccountId":"local"})"}, Status::UnknownError},
        {{.code = 503}, Status::ServiceUnavailable},
    };
    for (const auto& [reply, status] : cases) {
        SCOPED_TRACE(reply.body);
        const ExpectedErrors errors;
        m_server.fixedAnswer = reply;
        Boot();
        EXPECT_FALSE(IsConnected());
        EXPECT_EQ(Client().LastStatus(), status);
        EXPECT_EQ(m_events->Count("VriskServerConnectionAttempt"), 1);
        EXPECT_EQ(Has(rings), 7);
        EXPECT_EQ(Client().GetLastKnownAccountId(), ServerIdentifiers::DigestOf("local"));
        EXPECT_EQ(errors.Texts().size(), 1u);
    }
}

TEST_F(LoginTest, AReplyWithoutAUsableAccountConnectsButLeavesTheSaveAlone) {
    Boot();
    Earn(rings, 7);
    // Each body is readable JSON, so the login connects, but none yields an account: no id, an
    // error record, and an id of 300 characters.
    for (const std::string& body : {std::string("{}"), std::string(R"({"Err":{"Code":3,"Msg":"no"}})"),
                                    fmt::format(R"({{"AccountId":"{}"}})", std::string(300, 'a'))}) {
        m_server.fixedAnswer = {.code = 200, .body = body};
        SwitchOn();
        Run(Client().Login());
        EXPECT_TRUE(IsConnected());
        EXPECT_EQ(Account::Current().Id(), "");
        EXPECT_EQ(Has(rings), 7);
    }
}

TEST_F(LoginTest, TheResultReachesThoseWhoAskForItButOnlyADigestOfTheAccount) {
    const std::string digest = Crypto::Md5Hex("a");
    m_server.fixedAnswer = {.code = 200, .body = R"({"AccountId":"a", "IsPayingUser":true, "ExperimentGroupId":"b",
                                            "ServerTime":1800000000})"};
    SwitchOn();
    Make<TimeValidation>();
    Run(Client().Login());
    EXPECT_EQ(TimeValidation::GetCurrentTimeUtc().UnixSeconds(), 1'800'000'000);
    Run(Client().Login());
    EXPECT_EQ(PayloadDataProvider::Get().VriskServerAccountId, digest);
    EXPECT_EQ(ServerIdentifiers::GetLocalAccountId("DEV"), digest);
    EXPECT_EQ(ServerIdentifiers::GetSaveAccountIdentifier("QA"), "VRISK_SERVER_LOCAL_ACCOUNT_ID_QA");
    EXPECT_EQ(VriskServer::GetUserIso2CountryCode(), "GB");

    const ExpectedErrors errors;
    // A failed login clears the account id for analytics but keeps the paid flag and the
    // experiment group of the last good reply.
    m_server.fixedAnswer = {.code = 500};
    Run(Client().Login());
    EXPECT_TRUE(Client().IsPayingUser());
    EXPECT_EQ(PayloadDataProvider::Get().VriskServerAccountId, "");
    EXPECT_EQ(PayloadDataProvider::Get().ExperimentGroupId, "b");

    // Without IsPayingUser the flag falls back to false. A banned account sends nothing on Sync,
    // and the stored id stays the digest of "a".
    m_server.fixedAnswer = {.code = 200, .body = R"({"AccountId":"c", "Banned":true})"};
    Run(Client().Login());
    const std::size_t sent = m_server.requests.size();
    Sync();
    EXPECT_EQ(m_server.requests.size(), sent);
    EXPECT_EQ(ServerIdentifiers::GetLocalAccountId("DEV"), digest);
    // Four logins give two lines: true from the first, nothing from the repeated and the failed
    // one, false from the last.
    EXPECT_THAT(m_events->Lines({"OnPaidUserFlagUpdated"}),
                ElementsAre("OnPaidUserFlagUpdated true", "OnPaidUserFlagUpdated false"));
}

TEST_F(LoginTest, OnlyARefusedSessionDisconnectsAndALoginUnderWayStillGetsItsAddresses) {
    const ExpectedErrors errors;
    Boot();
    m_server.fixedAnswer = {.code = 401};
    Sync();
    EXPECT_TRUE(IsConnected());
    m_server.fixedAnswer = {.code = 440};
    Sync();
    EXPECT_FALSE(IsConnected());
    Sync(); // there is no address to ask, but the routine must end

    m_server.fixedAnswer.reset();
    // The routine is stopped and the client disconnected before a frame has passed. The reply
    // comes in the next two frames and must still be used, or the later Sync couldn't store the 9
    // rings.
    StopRoutine(QVCoroutine::Start(Client().Login()));
    Client().Disconnect();
    RunFrames(2);
    Earn(rings, 9);
    Sync();
    EXPECT_EQ(m_server.Kept(rings), "9");
}

TEST_F(LoginTest, AnOldSessionOrAnotherPlayerLogsInAgainButOnlyInTheMenu) {
    const auto logins = [&] { return m_events->Count("VriskServerConnectionAttempt"); };
    const auto let = [&](int seconds) {
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddSeconds(seconds));
        RunSeconds(1.2);
    };
    Boot();
    // A jump of 19,439 seconds keeps the session; one second more, 5.4 hours in all, brings the
    // second login.
    let(19'439);
    EXPECT_EQ(logins(), 1);
    let(1);
    EXPECT_EQ(logins(), 2);
    EventDispatch::GenerateEvent("OnSocialUserIdChanged");
    RunFrames(2);
    EXPECT_EQ(logins(), 3);

    Shared<AppModes::State>().current = AppMode::Game;
    let(19'440);
    EXPECT_EQ(logins(), 3);
    EXPECT_FALSE(IsConnected());
}

TEST_F(LoginTest, TheHomeServerServesOnlySignedRequestsAndKeepsToItsFolder) {
    const TemporaryFolder parent;
    // An unsigned request carries the signature of an empty text, which doesn't match its body.
    const auto ask = [&](std::string_view path, const std::string& body, bool isSigned = true) {
        const LocalRequest request{
            fmt::format("{}{}", HomeServer::address, path), body, {{"s", RESTClient::Signature(isSigned ? body : "")}}};
        return HomeServer::Answer(request, parent / "server").code;
    };
    EXPECT_EQ(ask("user/login", R"({"AccountId":"a"})", /*isSigned=*/false), 403);
    EXPECT_EQ(ask("NOT_USED", "{}"), 404);
    EXPECT_EQ(ask("user/login", "{}"), 400);
    // The id tries to climb out of the folder, but its file lands inside "server" and none appears
    // in the parent.
    EXPECT_EQ(ask("user/updateCloudSave", R"({"AccountId":"../a", "SaveState":"AA=="})"), 200);
    EXPECT_EQ(Files::List(parent / "server").value().size(), 1u);
    EXPECT_TRUE(Files::List(parent.Path()).value().empty());

    const Disk::Fault full(Disk::Step::Write, 0);
    EXPECT_EQ(ask("user/updateCloudSave", R"({"AccountId":"a", "SaveState":"AA=="})"), 500);
}

TEST(LoginMessages, TheFactoryHasTheWholeSchemaAndTheOddFormsHold) {
    using namespace GameServerAPI;
    // A type counts if its id leads back to it, so two types with one id would lower the number.
    EXPECT_EQ(
        std::ranges::count_if(MessageType::All(), [](auto type) { return MessageType::Find(type->Id()) == type; }),
        102);

    EXPECT_FALSE(MessageCodec::Encode(LoginRequest())) << "it lacks its hashes";
    EXPECT_EQ(MessageCodec::Decode<LoginRequest>({"\x02\x02g\x03\x04\x00", 6}).value().googleGamesAccountId, "g");
    EXPECT_FALSE(MessageCodec::Decode<APIHashes>("\x01"));
    EXPECT_FALSE(MessageCodec::Decode<DeleteAccount>({"\0", 1}));
    EXPECT_EQ(MessageCodec::Encode(UpdateCloudSave{.archiveOldVersion = true, .clientDataVersion = 4}).value(), "\x02");
    EXPECT_EQ(MessageCodec::Encode(ServerError{.code = -1, .msg = "", .type = ""}).value(),
              std::string("\x00\x01\x02\x01\x03\x01", 6));
}

}
