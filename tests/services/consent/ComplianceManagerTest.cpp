#include "services/consent/ComplianceManager.h"
#include "core/config/SystemConfiguration.h"
#include "core/json/JSONRecord.h"
#include "core/platform/QVCore.h"
#include "core/platform/QVTrackingAuthorisationNativeBridge.h"
#include "core/routines/CoroutineUtils.h"
#include "engine/io/Files.h"
#include "engine/io/LocalAnswers.h"
#include "services/consent/QVComplianceConfiguration.h"
#include "services/platform/ServiceSettings.h"
#include "support/CoreTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using AdType = ComplianceManager::AdType;
using AgeType = ComplianceManager::AgeType;
using UpdateState = ComplianceManager::UpdateState;

namespace {

// Passed to Serve as a body, this makes the host never answer, which is different from an empty
// answer.
constexpr const char* silence = nullptr;
// The two differ only in C. With newIndex, the manager also has to fetch the countries file.
constexpr auto packagedVersion = R"({"L":1,"C":1,"A":1})", newIndex = R"({"L":1,"C":2,"A":1})";

// Builds a list with GB as its one country. Index(13) gives
// {"countries":[{"id":"GB","age":13,"type":"consent","overAge":-1}]}. An `overAge` of -1 means
// that there is no middle band.
std::string Index(int age, std::string_view type = "consent", int overAge = -1) {
    return fmt::format(R"({{"countries":[{{"id":"GB","age":{},"type":"{}","overAge":{}}}]}})", age, type, overAge);
}

// Replaces what the host answers for one file. The body is copied, so the caller's text need not
// live on. A null body is turned into "" first, because a std::string must not be built from a
// null pointer.
void Serve(std::string_view file, const char* body) {
    AnswerLocally(fmt::format("https://legal/{}", file),
                  [isSilent = !body, text = std::string(body ? body : "")](const LocalRequest&) {
                      return isSilent ? std::nullopt : std::optional(HttpResponse{.code = 200, .body = text});
                  });
}

// A game without personalised adverts. Records the calls of the ComplianceManager.
struct PlainGame : Tracked, ICompliancePlugin {
    // Only stores the callback. The flow stands still until the test answers through `tellAge`.
    void RequestPlayerAge(Callback<void(int)> callback) override { tellAge = callback; }
    // In these tests the flow settles consent without a dialog. A question here fails the test but
    // does not stop it.
    void RequestConsent(bool, Answer) override { ADD_FAILURE() << "nobody is asked"; }
    void RequestConsent(bool, Answer, Answer) override { ADD_FAILURE() << "nobody is asked"; }
    void OnDataChange(const RequestAccessData&) override { ++saves; }
    void OnAccessGranted(bool restrictedAdsMode) override { restrictedAds = restrictedAdsMode; }
    void OnAccessRevoked(bool dueToOptOut) override { revoked.push_back(dueToOptOut); }
    std::string GetLegalDocumentsFileURL() const override { return "https://legal/documents"; }
    void OnShowExternalConsentDialog() override { ++waitingPages; }

    // Collects the steps of the flow. Lines with a colon are skipped, and from the others the text
    // from the first space on is kept, so each step brings its own leading space: " None AgeGate".
    // A line without a colon must contain a space, or substr throws.
    void OnOutput(std::string_view line) {
        if (!line.contains(':')) steps += line.substr(line.find(' '));
    }
    void OnAddress(bool success, const std::string& address) { addresses.push_back(success ? address : "failed"); }

    RequestAccessData record{.m_initialBoot = true};
    std::optional<bool> restrictedAds; // has a value once access is granted
    int saves = 0, waitingPages = 0;
    std::vector<bool> revoked;
    std::string steps;
    std::vector<std::string> addresses;
    Callback<void(int)> tellAge;
};

// Adds the advert part of the plugin, which the flow needs as soon as m_appUsesBehaviouralAds is
// set.
struct Game : PlainGame, IAdCompliancePlugin {
    void RequestAdImprovementConsent(Answer, Answer) override { ADD_FAILURE() << "nobody is asked"; }
    void RequestAdImprovementConfirmation(Answer, Answer) override { ADD_FAILURE() << "nobody is asked"; }
    void RequestAdType(Callback<void(AdType)>, Answer) override { ADD_FAILURE() << "nobody is asked"; }
    void OnAdTypeSelectionChanged(AdType) override {}
};

class ComplianceTest : public CoreTest {
protected:
    // Host and package start with the same version, so nothing is updated unless a test changes
    // one of them. The country code is in lower case while the index has "GB", and the two still
    // have to match.
    ComplianceTest() {
        Make<Quovell::CoroutineUtils>();
        Serve("version", packagedVersion);
        m_data.m_cacheFileName = "legalcache.json";
        m_data.m_versionFileURL = "https://legal/version";
        m_data.m_countryRegulationIndexFileURL = "https://legal/countries";
        m_data.m_packagedVersionJSON = packagedVersion;
        m_data.m_packageCountryRegulationIndexJSON = Index(13);
        m_data.m_isoCountryCode = "gb";
        m_data.m_appVersion = "7.7.0";
    }

    // Starts a new installation. `index` is the JSON list of countries with their age limits.
    void Install(std::string index = Index(13)) {
        // Without this, the index cached by the installation before would be used in place of the
        // new packaged one.
        if (m_manager) m_manager->Rules().ClearCache();
        m_data.m_packageCountryRegulationIndexJSON = std::move(index);
        Start();
    }
    // Restarts the game but keeps the cache. The old manager is disposed of before emplace()
    // destroys the Game it refers to. The new Game has a new record, so whatever a test wrote into
    // the old one is gone.
    void Start() {
        if (m_manager) m_manager->Dispose();
        RunFrames(1);
        m_game.emplace();
        m_manager = ComplianceManager::CreateAndInitialise(m_data, Bind<&Game::OnOutput>(&*m_game));
        m_manager->RegisterPlugin(*m_game);
    }
    // Clears the earlier grant first, so that only a new one counts. Returns false if no grant
    // comes before RunUntil gives up, which some tests expect.
    [[nodiscard]] bool GetAccess() {
        m_game->restrictedAds.reset();
        m_manager->RequestAccess(m_game->record, ComplianceManager::RequestAccessOptions::None);
        return RunUntil([this] { return m_game->restrictedAds.has_value(); });
    }
    std::string Cache() const { return Files::ReadText(m_manager->Rules().GetSaveFilePath()).value(); }

    ComplianceManager::InitialisationData m_data;
    // Declared before the manager, so it is destroyed after it: the manager holds references to
    // the game.
    std::optional<Game> m_game;
    std::unique_ptr<ComplianceManager> m_manager;
};

TEST_F(ComplianceTest, WhateverTheHostSaysAccessComesInTime) {
    // The rows below keep pointers into these strings, so they must live as long as the table.
    // `same` repeats the packaged age limit; `older` raises it from 13 to 21.
    const std::string same = Index(13), older = Index(21);
    // Each row gives the host's two answers and what must follow. A silent version file costs four
    // seconds and a silent countries file five, and access comes in both cases. A failed update
    // can still change the cache: with L and C both raised and a countries file of "{}", the new L
    // is kept. A newer index resets consent if it drops the country or raises its age, but not if
    // the country stays the same.
    const struct {
        const char *version, *index;
        double seconds;
        UpdateState state;
        bool changesCache, resetsConsent;
    } hosts[] = {
        {packagedVersion, silence, 0, UpdateState::UpToDate, false, false},
        {silence, silence, 4, UpdateState::UpdateFailed, false, false},
        {"{}", silence, 0, UpdateState::UpdateFailed, false, false},
        {"<html>", silence, 0, UpdateState::UpdateFailed, false, false},
        {R"({"L":2,"C":1})", silence, 0, UpdateState::UpdateFailed, false, false},
        {R"({"L":2,"C":1,"A":1})", silence, 0, UpdateState::UpToDate, true, true},
        {R"({"L":1,"C":1,"A":2})", silence, 0, UpdateState::UpToDate, true, false},
        {R"({"L":2,"C":2,"A":1})", "{}", 0, UpdateState::UpdateFailed, true, true},
        {newIndex, silence, 5, UpdateState::UpdateFailed, false, false},
        {newIndex, R"({"countries":[]})", 0, UpdateState::UpToDate, true, true},
        {newIndex, R"({"countries":[{"id":"gb"}]})", 0, UpdateState::UpdateFailed, false, false},
        {newIndex, same.c_str(), 0, UpdateState::UpToDate, true, false},
        {newIndex, older.c_str(), 0, UpdateState::UpToDate, true, true},
    };
    for (const auto& host : hosts) {
        // The difference of the two pointers is the row number, which then appears in a failure.
        SCOPED_TRACE(&host - hosts);
        Serve("version", host.version);
        Serve("countries", host.index);
        Install();
        const std::string before = Cache();
        const double start = Clock::UnscaledTime();
        ASSERT_TRUE(GetAccess());
        EXPECT_NEAR(Clock::UnscaledTime() - start, host.seconds, 0.1);
        EXPECT_EQ(m_manager->State(), host.state);
        EXPECT_EQ(Cache() != before, host.changesCache);
        // The bool counts as 0 or 1, so a reset has to save the record exactly once.
        EXPECT_EQ(m_game->saves, host.resetsConsent);
        EXPECT_EQ(m_game->record.m_lastConsentedLegalVersion == 0, host.resetsConsent);

        // Start() keeps the cache, so what the first access stored is now the known state and must
        // not reset consent again.
        Start();
        ASSERT_TRUE(GetAccess());
        EXPECT_EQ(m_game->saves, 0) << "the next start has nothing new";
    }
}

TEST_F(ComplianceTest, ADamagedCacheIsMadeAgainFromThePackage) {
    Install();
    const std::string packaged = Cache();
    EXPECT_EQ(packaged, fmt::format(R"({{"m_versionData":{},"m_countryIndex":{}}})", packagedVersion, Index(13)));
    // The third text has valid versions but an empty index. One unusable half is enough for the
    // whole cache to be written again.
    for (const char* damaged : {"", "{}", R"({"m_versionData":{"L":1,"C":1,"A":1},"m_countryIndex":{}})"}) {
        ASSERT_TRUE(Files::Write(m_manager->Rules().GetSaveFilePath(), damaged));
        Start();
        EXPECT_EQ(Cache(), packaged) << damaged;
    }
}

TEST_F(ComplianceTest, RefusesABuildWithoutItsFiles) {
    EXPECT_THROW(Install("{}"), std::invalid_argument);
    // The second Install() has a valid index again, so the missing address alone must cause the
    // exception.
    m_data.m_versionFileURL.clear();
    EXPECT_THROW(Install(), std::invalid_argument);

    const ExpectedErrors errors;
    Asset::Make<QVComplianceConfiguration>().Validate();
    EXPECT_THAT(errors.Texts(), testing::SizeIs(4));
}

TEST(ComplianceConfiguration, FindsTheVersionInARequirement) {
    EXPECT_EQ(QVComplianceConfiguration::ExtractVersion(">= 10.7.0"), "10.7.0");
    // A number without dots gives an empty string, not "10".
    EXPECT_EQ(QVComplianceConfiguration::ExtractVersion("> 10"), "");
}

// With an age limit of 13 and an `overAge` of 16, players below 13 are Under, those from 13 to 15
// Mid and the rest Over. Without a middle band, 13 is already Over. An age of -1 falls into the
// lowest band if there is a middle one, and otherwise into Over.
TEST_F(ComplianceTest, SortsAgesByTheCountrysBands) {
    using enum AgeType;
    const struct {
        int overAge, age;
        AgeType type;
    } players[] = {{16, 12, Under}, {16, 13, Mid},   {16, 15, Mid},  {16, 16, Over},
                   {16, -1, Under}, {-1, 12, Under}, {-1, 13, Over}, {-1, -1, Over}};
    for (const auto& [overAge, age, type] : players) {
        Install(Index(13, "ccpa", overAge));
        // Has to follow Install(), which makes a new Game with a new record.
        m_game->record.m_playerAge = age;
        m_manager->SetRequestAccessData(m_game->record);
        EXPECT_EQ(m_manager->GetAgeType(), type) << overAge << " " << age;
        EXPECT_EQ(m_manager->RequiresImproveExperienceConfirmation(), type == Mid);
        EXPECT_EQ(m_manager->ImproveExperienceExcluded(), type != Mid);
        EXPECT_TRUE(m_manager->RequiresImproveExperiencePrompt());
    }

    // The index has no entry for this country. The stricter rules then apply: COPPA and an age
    // gate.
    m_data.m_isoCountryCode = "fr";
    Start();
    EXPECT_TRUE(m_manager->IsCountryCOPPA() && m_manager->CountryRequiresAgeGate());
    EXPECT_FALSE(m_manager->CountryRequiresAdConsent());
}

TEST_F(ComplianceTest, TakesTheStepsThatItsAdvertsNeed) {
    Install();
    ASSERT_TRUE(GetAccess());
    EXPECT_EQ(m_game->steps, " None AgeGate Consent GrantAccess");

    m_data.m_appUsesBehaviouralAds = true;
    Start();
    // With no type of adverts in the record, the advert consent has to be given anew, which is the
    // one save expected below.
    m_game->record.m_adType = AdType::None;
    ASSERT_TRUE(GetAccess());
    EXPECT_EQ(m_game->steps, " None AgeGate Consent ConsentManagementPlatformRequest AdImprovement AdTypeSelection "
                             "TrackingAuthorisation GrantAccess");
    EXPECT_EQ(m_game->restrictedAds, false);
    EXPECT_EQ(m_game->saves, 1);
    EXPECT_TRUE(m_manager->AdConsentIsValid(m_game->record) && m_manager->ConsentIsValid(m_game->record));

    // In a new installation, the type of adverts is already Behavioural.
    Install(Index(21));
    // A limit of 21 leaves this player below the age of consent, so access comes with restricted
    // adverts.
    ASSERT_TRUE(GetAccess());
    EXPECT_EQ(m_game->restrictedAds, true);

    // Behavioural adverts are still switched on, but this game lacks the advert part of the
    // plugin. The flow ends with an error and grants no access.
    PlainGame withoutAdverts;
    m_manager->RegisterPlugin(withoutAdverts);
    const ExpectedErrors errors;
    EXPECT_FALSE(GetAccess());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("Compliance flow errored.")));
}

TEST_F(ComplianceTest, WhereTheDeviceAsksAboutTrackingTheGameWaitsForTheAnswer) {
    struct Device : Quovell::IQVTrackingAuthorisationNativeBridge {
        explicit Device(int& questions) : questions(questions) {}
        bool CanDeviceRequestTrackingAuthorisation() const override { return true; }
        void RequestTrackingAuthorisation() override { ++questions; }
        int RequestTrackingAuthorisationStatus() const override { return 0; }
        int& questions;
    };
    // Counted outside the Device, because QVCore takes ownership of the bridge.
    int questions = 0;
    QVCore::SetTrackingAuthorisationBridge(std::make_unique<Device>(questions));
    m_data.m_appUsesBehaviouralAds = true;
    Install();
    // The question is out and unanswered, so the flow has to stop before the grant.
    EXPECT_FALSE(GetAccess());
    EXPECT_EQ(questions, 1);
    // The platform reports its answer as text. It arrives outside the flow, which picks it up in
    // the next frames.
    QVCore::Instance()->Native_TrackingAuthorisationStatus("2");
    RunFrames(2);
    EXPECT_EQ(m_game->restrictedAds, false) << "adverts by interest need no tracking";
}

TEST_F(ComplianceTest, TheOlderModuleKnowsNeitherPlatformNorAgeGateVersion) {
    // The space in the address below has to be sent as %20. The version has no A, which
    // ComplianceManager rejects as a failed update but this module accepts.
    Serve("version%20two", R"({"L":2,"C":1})");
    m_data.m_versionFileURL = "https://legal/version two";
    m_data.m_appUsesBehaviouralAds = true;
    m_data.m_assumedAge = 0;
    Game game;
    const auto module = LegalModule::CreateAndInitialise(m_data, Bind<&Game::OnOutput>(&game));
    // No plugin is registered and no access requested yet, so there is no consent to take back.
    EXPECT_THROW(module->OptOut(), std::logic_error);
    module->RegisterPlugin(game);
    game.record.m_playerAge = 0;
    module->RequestAccess(game.record, "fr", /*sendAgeDataToServer=*/true, false);
    RunFrames(5);
    // Saves made before the age is known do not matter here. Only the answer itself must add
    // exactly one.
    const int saves = game.saves;
    game.tellAge(30);
    EXPECT_EQ(game.saves, saves + 1);
    RunFrames(5);
    EXPECT_EQ(game.steps, " None AgeGate Consent AdImprovement AdTypeSelection GrantAccess");
    EXPECT_EQ(module->Rules().Versions().L, 2);
    EXPECT_TRUE(module->IsCountryCOPPA());
}

TEST_F(ComplianceTest, AnEditionThatAssumesNoAgeAsksForIt) {
    m_data.m_assumedAge = 0;
    Install();
    // Neither an age nor an accepted age gate is in the record, and m_assumedAge gives no
    // substitute, so the flow has to ask.
    m_game->record = {.m_playerAge = 0, .m_lastConsentedAgeGateVersion = 0};
    ASSERT_FALSE(GetAccess());
    EXPECT_FALSE(m_manager->AgeGateIsValid(m_game->record));
    m_game->tellAge(9);
    RunFrames(2);
    // An age of 9 is below the limit of 13. Access is still granted, but with restricted adverts.
    EXPECT_EQ(m_game->restrictedAds, true);
    EXPECT_TRUE(m_manager->AgeGateIsValid(m_game->record));
    EXPECT_EQ(m_game->record.m_lastAgeSetTimestampSeconds / 60, DateTime::UtcNow().UnixSeconds() / 60);
}

TEST_F(ComplianceTest, ConsentIsTakenBackOnlyWhereThereIsSome) {
    Install();
    ASSERT_TRUE(GetAccess());
    m_manager->ChangeAge(18);
    EXPECT_EQ(m_game->saves, 0);

    m_manager->OptOutAds();
    EXPECT_EQ(m_game->record.m_adType, AdType::None);
    m_manager->OptOutAds(); // has no effect, because no type of adverts is left
    m_manager->OptOut();
    m_manager->ChangeAge(30);
    // The first OptOutAds(), OptOut() and ChangeAge(30) revoke once each. The last entry is false
    // because a change of age is no opt-out.
    EXPECT_THAT(m_game->revoked, ElementsAre(true, true, false));
    EXPECT_EQ(
        JSONRecord::Write(m_game->record),
        R"({"m_playerAge":30,"m_lastConsentedAge":0,"m_lastConsentedTargetAge":0,"m_lastConsentedLegalVersion":0,)"
        R"("m_lastConsentedAgeGateVersion":0,"m_lastConsentedCountryVersion":0,"m_lastConsentedAdAge":0,)"
        R"("m_lastConsentedTargetAdAge":0,"m_lastConsentedCountryCode":"","m_lastConsentedAppVersion":"",)"
        R"("m_adType":0,"m_initialBoot":true,"m_lastAgeSetTimestampSeconds":0})");
}

TEST_F(ComplianceTest, TheConsentPlatformDecidesAboutAdverts) {
    using enum ServiceSettings::ConsentAnswer;
    // Adverts are unrestricted only if the player is old enough and the status allows them: an
    // accepted form with status 7 still restricts them. With a limit of 21 the player is too
    // young, so the platform shows no page at all.
    const struct {
        ServiceSettings::ConsentAnswer answer;
        int status, ageOfConsent;
        bool restrictedAds;
        int waitingPages;
    } cases[] = {{Accepted, 2, 13, false, 1}, {Refused, 2, 13, true, 1},  {Error, 2, 13, true, 1},
                 {Silent, 1, 13, false, 0},   {Accepted, 7, 13, true, 1}, {Accepted, 2, 21, true, 0}};
    ServiceSettings::consentPlatform.Set(true);
    m_data.m_appUsesBehaviouralAds = m_data.m_useNativeCMP = true;
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        ServiceSettings::consentAnswer.Set(row.answer);
        ServiceSettings::consentStatus.Set(row.status);
        Install(Index(row.ageOfConsent));
        // Install() does not clear what the consent platform remembers, so without this the answer
        // of one row would decide the next.
        m_manager->DebugResetConsentManagementPlatform();
        const ExpectedErrors errors;
        ASSERT_TRUE(GetAccess());
        EXPECT_EQ(m_game->restrictedAds, row.restrictedAds);
        EXPECT_EQ(m_game->waitingPages, row.waitingPages);
        // The bool counts as 0 or 1: one error for the row with Error, none for the others.
        EXPECT_EQ(errors.Texts().size(), row.answer == Error);
    }

    // The consent platform remembers the refusal. It asks again only if the player wants to change the choice.
    Install();
    ASSERT_TRUE(GetAccess());
    EXPECT_EQ(m_game->waitingPages, 0);
    EXPECT_FALSE(m_manager->HasSpecificVendorConsent("1"));
    m_game->record.m_initialBoot = false;
    ASSERT_TRUE(GetAccess());
    EXPECT_EQ(m_game->restrictedAds, false);
    EXPECT_TRUE(m_manager->HasSpecificVendorConsent("1"));

    m_manager->DebugSetConsentManagementPlatformLocation(ComplianceManager::DebugCMPLocation::NonEEA);
    ASSERT_TRUE(GetAccess());
    // The count has run since Install(), so the two later accesses showed one page between them.
    EXPECT_EQ(m_game->waitingPages, 1);
}

TEST_F(ComplianceTest, EveryQuestionForADocumentIsAnswered) {
    Install();
    for (const char* list :
         {R"({"PP":"https://a/b","TOU":"https://a/c"})", "null", "{}", R"({"PP":"file:///etc"})", silence}) {
        // After one good list come a null, a list without the entry, an address that is not a web
        // address, and silence. Each must give one "failed".
        Serve("documents", list);
        m_manager->RetrieveLegalDocumentURL(ComplianceManager::LegalDocumentType::PrivacyPolicy,
                                            Bind<&Game::OnAddress>(&*m_game));
        // Long enough for the silent host to be given up, so each answer arrives before the next
        // list is served.
        RunSeconds(3.1);
    }
    EXPECT_THAT(m_game->addresses, ElementsAre("https://a/b", "failed", "failed", "failed", "failed"));
}

}
