#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/io/LocalAnswers.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"
#include "support/BootedGameTest.h"
#include "support/CoreTest.h"

namespace {

using namespace MParticleAPI;
using namespace std::string_literals;
using enum EmailRegistrationErrorCode;
using Platform = EmailRegistrationPreferredPlatform;
using Controller = IEmailRegistrationController;

static_assert(int(None) == -1225125244 && int(MparticleEmailStatus::Verified) == 914988202 &&
              int(Platform::GooglePlay) == -1309135604);

// Test fixture with a correctly filled form, on 4 January 2027.
class NewsletterTest : public CoreTest, public IEmailRegistrationPlugin {
protected:
    struct Listener : Tracked {
        void Subscribed(const Controller::ValidationResult& checked, const Controller::SubscribeResult& answer) {
            form = checked;
            result = answer;
        }
        void Status(const Controller::SubscribeResult& answer) { result = answer; }

        Controller::ValidationResult form;
        std::optional<Controller::SubscribeResult> result;
    };

    NewsletterTest() {
        DateOfBirth = "1/4/2011";
        CountryCode = "BR";
        Language = "pt-BR";
        PreferredPlatforms = {Platform::GooglePlay, Platform::None};
        ServiceSettings::newsletter.Set("https://news.example/");
        AnswerLocally("http", [this](const LocalRequest& request) {
            m_requests.push_back(request);
            return m_reply;
        });
    }

    std::string_view AcquisitionSourceValue() const override { return "S"; }
    int CountryOverAge() const override { return 16; }
    bool IsRewarded() const override { return false; }
    bool IsVerified() const override { return m_isVerified; }
    const std::string& Email() const override { return m_email; }
    void SetEmail(std::string email) override { m_email = std::move(email); }

    Controller::SubscribeResult Subscribe(bool onlyValidate = false) {
        m_heard.result.reset();
        m_module.Subscribe(onlyValidate, Bind<&Listener::Subscribed>(&m_heard));
        RunFrames(2);
        return m_heard.result.value();
    }
    static HttpResponse Reply(EmailRegistrationErrorCode code, MparticleEmailStatus status) {
        return {.code = 200, .body = MessageCodec::Encode(EmailRegistrationStatus{code, status}).value()};
    }

    std::string m_email = "a@b.de";
    bool m_isVerified = false;
    EmailRegistrationModule m_module{*this};
    Listener m_heard;
    HttpResponse m_reply = Reply(None, MparticleEmailStatus::Registered);
    std::vector<LocalRequest> m_requests;
};

TEST_F(NewsletterTest, AddressesAndBirthdaysAreCheckedWithoutALineInTheLog) {
    EXPECT_EQ(m_module.DatePattern(), "M/D/YYYY");
    const std::pair<const char*, EmailRegistrationErrorCode> addresses[] = {
        {"a@b.de", None},
        {"a@bde", InvalidEmailErrorCode},
        {"a b@c.de", InvalidEmailErrorCode},
        {"a@b@c.de", InvalidEmailErrorCode},
        {"@b.de", InvalidEmailErrorCode},
        {"a@b.", InvalidEmailErrorCode},
        {"a@ü..de", InvalidEmailErrorCode},
        {"a@bücher.de", None},
    };
    for (const auto& [address, code] : addresses) {
        m_email = address;
        Subscribe(/*onlyValidate=*/true);
        EXPECT_EQ(m_heard.form.EmailErrorCode, code) << address;
        EXPECT_EQ(m_heard.form.Success(), code == None) << address;
    }
    EXPECT_EQ(m_email, "a@xn--bcher-kva.de");

    const std::pair<const char*, EmailRegistrationErrorCode> birthdays[] = {
        {"1/5/2011", UnderageDatOfBirthErrorCode},
        {"1/5/2027", InvalidDateOfBirthErrorCode},
        {"2/30/2000", InvalidDateOfBirthErrorCode},
        {" ", None},
    };
    for (const auto& [birthday, code] : birthdays) {
        DateOfBirth = birthday;
        Subscribe();
        EXPECT_TRUE(m_heard.form.IsDateOfBirthInvalid) << birthday;
        EXPECT_EQ(m_heard.form.DateOfBirthErrorCode, code) << birthday;
    }
    EXPECT_TRUE(m_requests.empty());
}

TEST_F(NewsletterTest, RequestsHaveTheServicesBytes) {
    Subscribe();
    m_module.CheckSubscriptionStatus(Bind<&Listener::Status>(&m_heard));
    RunFrames(2);
    ASSERT_EQ(m_requests.size(), 2u);
    EXPECT_EQ(m_requests[0].address, "https://news.example/mparticle/mparticle/emailRegistration");
    EXPECT_EQ(m_requests[0].body, "\0\7a@b.de\1\0132011-01-04\2\3BR\3\6pt-BR\4\2S\5\1\014google_play"s);
    EXPECT_EQ(m_requests[1].body, "\0\7a@b.de"s);
}

TEST_F(NewsletterTest, EveryReplyEndsInOneResult) {
    using enum MparticleEmailStatus;
    const struct {
        HttpResponse reply;
        bool success, isVerified;
        EmailRegistrationErrorCode code;
    } cases[] = {
        {Reply(None, Verified), true, true, None},
        {Reply(CachedResult, Registered), true, false, None},
        {Reply(None, NotKnown), false, false, UserNotKnown},
        {Reply(MparticleError, Verified), false, false, MparticleError},
        {{.code = 200, .body = "\x01\x05\x00"s}, false, false, MalformedMessage},
        {{.code = 440}, false, false, ServerError},
    };
    const ExpectedErrors errors;
    for (const auto& one : cases) {
        m_reply = one.reply;
        const Controller::SubscribeResult result = Subscribe();
        EXPECT_EQ(std::tie(result.Success, result.IsVerified, result.SubscribeErrorCode),
                  std::tie(one.success, one.isVerified, one.code));
    }
    EXPECT_EQ(errors.Texts().size(), 1u);
}

TEST_F(NewsletterTest, NothingIsSentWithoutAServiceOrTwice) {
    m_isVerified = true;
    EXPECT_EQ(Subscribe().SubscribeErrorCode, AlreadyVerifiedErrorCode);
    m_isVerified = false;
    ServiceSettings::newsletter.Set("");
    EXPECT_EQ(Subscribe().SubscribeErrorCode, ServerError);
    EXPECT_TRUE(m_requests.empty());
}

class NewsletterRewardTest : public BootedGameTest {
protected:
    static VriskEmailRegistrationPlugin& Plugin() { return *ProcessManager::GetSystem<VriskEmailRegistrationPlugin>(); }
    static int CardsOf(std::string_view hero) {
        return CharacterState::GetCharacterSaveDataManager().GetCardsCollected(hero);
    }

    // Collects the reward for a registration: this store entry or, if it can't be given, 7 cards of Nubbs.
    void Collect(std::string defaultReward) {
        const AnyMessage section = GameServerAPI::GameDataEmailRegistration{.allowAccess = true,
                                                                            .defaultRewardID = defaultReward,
                                                                            .defaultRewardQuantity = 1,
                                                                            .fallbackRewardID = "",
                                                                            .fallbackRewardQuantity = 7,
                                                                            .countryLocalisationPrefix = "",
                                                                            .languageLocalisationPrefix = "",
                                                                            .priorityCountries = {{}},
                                                                            .excludedCountries = {{}},
                                                                            .languageCultureIDs = {{}},
                                                                            .fallbackRewardIsCards = true,
                                                                            .fallbackRewardCharacter = "Nubbs"};
        GameData& tuning = ProcessManager::GetSystem<VriskServer>()->GetGameData();
        GameServerAPI::GameData configuration = MessageCodec::Decode<GameServerAPI::GameData>(
                                                    Resources::Load<TextAsset>("GameData/BundledServerData")->Bytes())
                                                    .value();
        configuration.entries->push_back(GameServerAPI::GameDataEntry{section.GetType()->Id(), section});
        tuning.UpdateServerGameData(std::move(configuration));

        Plugin().MarkVerified();
        DialogStack::ShowDialog(VriskEmailRegistrationPlugin::EmailRewardDialog);
        Play("0.5 tap Confirm");
        RunSeconds(1);
        EXPECT_NE(DialogStack::GetDialogShown(), VriskEmailRegistrationPlugin::EmailRewardDialog);
    }
};

TEST_F(NewsletterRewardTest, WhoLacksTheHeroGetsHimOnceAndTheAddressSurvivesARestart) {
    ASSERT_TRUE(Boot());
    Plugin().SetEmail("a@b.de");
    Collect("Ottel");
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Ottel"));
    EXPECT_EQ(CardsOf("Nubbs"), 0);

    ASSERT_TRUE(Boot());
    EXPECT_TRUE(Plugin().IsRewarded() && !Plugin().RewardPending() && !Plugin().IsButtonVisible());
    EXPECT_EQ(Plugin().Email(), "a@b.de");
}

TEST_F(NewsletterRewardTest, AnUnknownGiftStaysDueAndWhoHasTheHeroGetsTheFallback) {
    ASSERT_TRUE(Boot());
    {
        const ExpectedErrors errors;
        Collect("Nothing of the kind");
        EXPECT_EQ(errors.Texts().size(), 1u);
    }
    EXPECT_TRUE(Plugin().RewardPending() && Plugin().IsButtonVisible());

    CharacterState::GetCharacterSaveDataManager().SetCharacterUnlockState("Ottel", true);
    Collect("Ottel");
    EXPECT_EQ(CardsOf("Nubbs"), 7);
    EXPECT_FALSE(Plugin().RewardPending());
}

}
