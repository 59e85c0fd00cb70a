#include "core/json/JSONSerializer.h"
#include "engine/io/LocalAnswers.h"
#include "engine/ui/Text.h"
#include "menus/giftcodes/QZDialogGiftCode.h"
#include "menus/giftcodes/QZDialogGiftReward.h"
#include "menus/giftcodes/QZHttpRequestUtil.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/DialogStack.h"
#include "support/BootedGameTest.h"

using testing::HasSubstr;
using testing::SizeIs;

namespace {

HttpResponse Gift(std::string_view rewards) {
    return {.code = 200,
            .body =
                fmt::format(R"({{"code":0,"data":{},"message":""}})", JSONSerializer::Encode(std::string(rewards)))};
}

const HttpResponse noConnection{.error = "no connection"};

class GiftCodeTest : public BootedGameTest {
protected:
    // Enters a gift code. The service gives these answers, one after the other.
    void Redeem(std::vector<HttpResponse> answers) {
        m_requests.clear();
        if (!answers.empty())
            AnswerLocally(QZHttpRequestUtil::localService, [this, answers](const LocalRequest& request) {
                m_requests.push_back(request);
                return answers.at(m_requests.size() - 1);
            });
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        m_dialog = DialogStack::ShowDialog(QZDialogGiftCode::QZIdentifier).As<QZDialogGiftCode>();
        Play("0.5 tap Code \n type HELLO \n tap GiftCodeDialog/SafeZone/Panel/Buttons/Confirm");
        RunFrames(3);
    }
    static std::string Shown(std::string_view path) {
        return DialogStack::CurrentDialog()->GetObject().FindChild(path)->Get<Text>().GetText();
    }
    static std::string Note() { return Shown("SafeZone/Panel/Content/Note"); }
    static std::string Rewards() { return Shown("SafeZone/Panel/Content/Pane/View/Rows/Text"); }

    Ref<QZDialogGiftCode> m_dialog;
    std::vector<LocalRequest> m_requests;
};

TEST(GiftSignature, IsOverTheSortedFields) {
    EXPECT_EQ(QelboCenterFun::SignSplicing(R"({"b":"x y","sign":"s","":1,"a":12,"signature":""})"),
              "a=12&b=x y&signature=");
    // Test case 2 of RFC 2202
    EXPECT_EQ(QelboCenterFun::ToBase64hmac("what do ya want for nothing?", "Jefe"), "7/zfauXrL6LSdBbV8YTfnCWafHk=");
    EXPECT_EQ(QZHttpRequestUtil::GetGiftCodeActivityReward(R"({"k":[{"item_id":"5","num":2}]})", "k").at(0).num, 2);
}

TEST_F(GiftCodeTest, AGiftComesOnceAfterTwoNetworkErrors) {
    ASSERT_TRUE(Boot({"--set", "app-key=secret", "--set", "sdk-debug-log=true", "--set", "development-build=true"}));
    const int rings = RingStorage::TotalBankedRings(),
              cards = CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory("Ottel");
    const ExpectedErrors log;
    Redeem({noConnection, noConnection, Gift(R"([{"item_id":"50001","num":"500"},{"item_id":"10002","num":"3"}])")});
    EXPECT_TRUE(m_dialog->IsWaiting());
    m_dialog->GiftCode(); // must not send a second request beside the first
    RunSeconds(6.5);

    EXPECT_EQ(RingStorage::TotalBankedRings() - rings, 500);
    EXPECT_EQ(CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory("Ottel") - cards, 3);
    EXPECT_EQ(Rewards(), "Rings<color=#FFFFFF>x500</color>\n<color=#FFFFFF>3</color> × Ottel");

    ASSERT_EQ(m_requests.size(), 3u);
    EXPECT_THAT(m_requests[0].address, testing::EndsWith(".invalid/v2/gift/verify_new"));
    const JSONTree<JSONHashtable> sent = JSONSerializer::DecodeObject(*m_requests[2].body);
    const std::string signed_ =
        fmt::format("app_id=1&cp_open_id=local&event_time_client={}&gift_code=HELLO&platform_id=1&signature=",
                    sent->GetLong("event_time_client"));
    EXPECT_EQ(sent->GetString("signature"), QelboCenterFun::ToBase64hmac(signed_, "secret"));

    EXPECT_THAT(log.Texts(), SizeIs(2));
    EXPECT_THAT(log.OtherLines(), testing::Contains(HasSubstr("verify_new: 200")));
    for (const std::string& secret : {std::string("HELLO"), std::string("secret"), sent->GetString("signature")})
        EXPECT_THAT(log.OtherLines(), testing::Each(testing::Not(HasSubstr(secret))));
}

TEST_F(GiftCodeTest, NoAnswerLeavesTheButtonDead) {
    ASSERT_TRUE(Boot());
    Redeem({});
    EXPECT_EQ(Note(), "This code is not valid");
    RunSeconds(2.1);
    EXPECT_EQ(Note(), "");

    const std::vector<HttpResponse> failures[] = {{{.code = 200}},
                                                  {{.code = 200, .body = "<html>"}},
                                                  {{.code = 200, .body = "{}"}},
                                                  {{.code = 500, .body = Gift("[]").body}},
                                                  {noConnection, noConnection, noConnection}};
    for (const std::vector<HttpResponse>& answers : failures) {
        const ExpectedErrors errors;
        Redeem(answers);
        RunSeconds(7);
        EXPECT_FALSE(m_dialog->IsWaiting());
        EXPECT_EQ(m_requests.size(), answers.size());
        EXPECT_EQ(errors.Texts().size(), answers.size());
        EXPECT_EQ(DialogStack::GetDialogShown(), QZDialogGiftCode::QZIdentifier);
    }
}

TEST_F(GiftCodeTest, AnotherCodeCanBeRedeemedWhileTheFirstIsBeingRepeated) {
    ASSERT_TRUE(Boot());
    const ExpectedErrors errors;
    Redeem({noConnection, Gift("[]"), Gift("[]")});
    m_dialog->GiftCode();
    Play("tap Code \n type 2 \n tap GiftCodeDialog/SafeZone/Panel/Buttons/Confirm");
    RunFrames(3);
    ASSERT_EQ(m_requests.size(), 2u);
    EXPECT_THAT(*m_requests[1].body, HasSubstr("HELLO2"));
    EXPECT_EQ(DialogStack::GetDialogShown(), QZDialogGiftReward::QZIdentifier);
}

TEST_F(GiftCodeTest, ABadEntryCostsOnlyItselfAndALateGiftClosesNoOtherDialog) {
    ASSERT_TRUE(Boot());
    const int rings = RingStorage::TotalBankedRings();
    const ExpectedErrors errors;
    Redeem({noConnection,
            Gift(R"([{"item_id":"50002","num":"abc"},{"item_id":"50001","num":"-5"},{"item_id":"7","num":"1"},
        {"item_id":"10057","num":"1"},{"item_id":"50003","num":"4"},{"item_id":"60002","num":"2"}])")});
    DialogStack::HideDialog();
    DialogStack::ShowDialog("Controls Review Dialog");
    RunSeconds(3.5);
    EXPECT_EQ(DialogStack::GetDialogShown(), "Controls Review Dialog");
    DialogStack::HideDialog();

    EXPECT_EQ(Rewards(), "<color=#FFFFFF>x1</color>\n<color=#FFFFFF>x1</color>\n"
                         "Gems<color=#FFFFFF>x4</color>\nSuper starts<color=#FFFFFF>x2</color>");
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings);
    EXPECT_EQ(GemStorage::TotalCount(), 4);
    EXPECT_EQ(errors.Texts().size(), 3u);
}

}
