#include "services/social/Community.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "engine/text/Numbers.h"
#include "services/consent/AgeGateController.h"
#include "services/consent/AgeRestriction.h"
#include "services/social/Achievements.h"
#include "services/social/LeaderboardContent.h"
#include "services/social/LeaderboardPopulator.h"
#include "services/social/Leaderboards.h"
#include "services/social/QVSocialPlatform.h"

REGISTER_TYPE(Community);

namespace {

constexpr double signInDelay = 0.5, checkInterval = 0.5;

QVSocialPlatform& Platform() { return Shared<QVSocialPlatform>(); }
const SocialLocalUser& LocalUser() { return SocialPlatformApi::Active().localUser(); }
bool IsRestricted() { return AgeRestriction::IsRestricted(AgeRestriction::RestrictedFeature::GooglePlay); }

}

Community::Community() = default;
Community::~Community() = default;

void Community::OnCreate() {
    MonoSingleton::OnCreate();
    Platform();
}

void Community::OnStart() {
    LoadEvent::RegisterInterest(this, &Community::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameCenterLogin", this, &Community::Event_OnGameCenterLogin);
    EventDispatch::RegisterInterest("OnGameCenterLogout", this, &Community::Event_OnGameCenterLogout);
    EventDispatch::RegisterInterest("OnAppLeavesBackground", this, &Community::Event_OnAppLeavesBackground);
    EventDispatch::RegisterInterest("LeaderboardCacheComplete", this, &Community::Event_LeaderboardCacheComplete);
    EventDispatch::RegisterInterest("ResetGameState", this, &Community::Event_ResetGameState);
    m_leaderboardPopulator = std::make_unique<LeaderboardPopulator>();
    m_leaderboardContent = std::make_unique<LeaderboardContent>();
    m_achievements = std::make_unique<::Achievements>();
    StartSocialLogin(/*overridePlayerChoseLogout=*/false);
}

bool Community::Enabled(Components components) {
    return (components & (NotNull() ? Instance()->m_enabledComponents : Components())) == components;
}

Community::SocialInformation Community::GetSocialInformation() { return {!IsRestricted(), !IsRestricted()}; }
bool Community::IsAuthenticated() { return LocalUser().authenticated; }
const std::string& Community::SocialIdentifier() { return LocalUser().id; }
const std::string& Community::SocialUserName() { return LocalUser().userName; }

void Community::Trigger_ShareVideo() { EventDispatch::GenerateEvent("ShareVideoRequest"); }

void Community::StartSocialLogin(bool overridePlayerChoseLogout) {
    if (m_socialLoginAttempt) return;
    m_hasTried = true;
    m_socialLoginAttempt = StartRoutine(AttemptSocialLogin(overridePlayerChoseLogout));
}

Routine Community::AttemptSocialLogin(bool overridePlayerChoseLogout) {
    while (!PropertyStore::IsSaveGameLoaded()) co_await Seconds(checkInterval);
    if (m_playerChoseLogout && !overridePlayerChoseLogout) co_return;
    while (!AgeGateController::UserHasEnteredAValidAge()) co_await Seconds(checkInterval);
    co_await Until(&AgeRestriction::AgeRestrictionInited);
    co_await Until([] { return IsRestricted() || Platform().Initialised(); });
    if (IsRestricted()) co_return;
    co_await Seconds(signInDelay);
    SocialPlatformApi::Active().Authenticate([self = Ref(this)](bool success) {
        if (self) self->OnAuthenticationResult(success);
    });
}

void Community::OnAuthenticationResult(bool success) {
    m_enabledComponents = success ? Components::Achievements | Components::Leaderboards : Components();
    if (!success) return;
    m_achievements->LoadAchievements();
    CacheLeaderboards();
}

void Community::Event_OnAppLeavesBackground() {
    if (!m_AllowAuthenticationOnResume) return;
    StopRoutine(std::exchange(m_socialLoginAttempt, {}));
    StartSocialLogin(/*overridePlayerChoseLogout=*/false);
}

void Community::SetPlayerChoseLogout(bool choseLogout) {
    m_playerChoseLogout = choseLogout;
    PropertyStore::Store(PlayerLoggedOutGameCenterPropertyName, choseLogout);
    PropertyStore::SaveDelayed();
}

void Community::Event_OnGameDataLoaded(const ActiveProperties& save) {
    m_playerChoseLogout = save.GetBool(PlayerLoggedOutGameCenterPropertyName);
}

void Community::CacheLeaderboards(int numEntries) {
    if (m_leaderboardPending || !IsAuthenticated()) return;
    m_leaderboardPending = true;
    StartRoutine(RequestLeaderboard(numEntries));
}

Routine Community::RequestLeaderboard(int numEntries) {
    co_await NextFrame();
    // Drop the request if the player has signed out since CacheLeaderboards was called.
    m_leaderboardPending = IsAuthenticated();
    if (!m_leaderboardPending) co_return;
    EventDispatch::GenerateEvent(
        "CacheLeaderboard",
        Leaderboards::Request{.m_leaderboardID = engine::ToText(Leaderboards::Types::zqHighestScore),
                              .m_leaderboard = Leaderboards::Types::zqHighestScore,
                              .m_entries = numEntries,
                              .m_filter = Leaderboards::Request::Filter::Friends,
                              .m_includePlayersRank = true});
}

void Community::OnGameCenterAuthenticateComplete(std::string_view message) {
    if (!IsRestricted()) Platform().OnGameCenterAuthenticateComplete(message);
}

void Community::OnRefreshSuccess(std::string_view message) {
    m_leaderboardQueue.emplace_back(message);
    if (!m_readingQueue) m_readingQueue = StartRoutine(ReadLeaderboardQueue());
}

// Passes the leaderboard messages of the device's game services to the QVSocialPlatform, one after the other. Waits
// while the player counts as too young for the game services.
Routine Community::ReadLeaderboardQueue() {
    while (!m_leaderboardQueue.empty()) {
        co_await NextFrame();
        if (IsRestricted()) continue;
        std::string message = std::move(m_leaderboardQueue.front());
        m_leaderboardQueue.pop_front();
        co_await Platform().ProcessQueuedLeaderboard(std::move(message));
    }
}

void Community::OnRefreshFailed(std::string_view) { Platform().OnRefreshFailed(); }
void Community::OnGameCenterSendScoreComplete(std::string_view message) {
    Platform().OnGameCenterSendScoreComplete(message);
}

void Community::OnShareMessageComplete(std::string_view message) {
    const std::optional shared = ParseNumber<bool>(message);
    if (!shared) return LogWarning("The result of sharing is neither true nor false, and is dropped.");
    StartRoutine(CallAfter(NextFrame(), [shared] { EventDispatch::GenerateEvent("OnShareMessageComplete", *shared); }));
}

void Community::OnAndroidAchievementsFetched(std::string_view) {
    EventDispatch::GenerateEvent("OnAndroidAchievementsFetched");
}
