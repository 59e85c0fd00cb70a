#include "services/social/QVSocialPlatform.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"
#include "services/analytics/AttributionSdk.h"
#include "services/consent/AgeRestriction.h"
#include "services/platform/ServiceCalls.h"
#include "services/social/QVSociaIImageHelper.h"
#include "services/social/SocialMessages.h"

QVSocialPlatform::QVSocialPlatform() {
    SetActive(*this);
    EventDispatch::RegisterInterest("AgeConfirmed", this, &QVSocialPlatform::Event_AgeConfirmed);
}

bool QVSocialPlatform::Initialised() const {
    return m_ageConfirmed && !AgeRestriction::IsRestricted(AgeRestriction::RestrictedFeature::GooglePlay);
}

// Signs the player in or out. Stores the player's id and name before it raises an event, because the listeners read
// them immediately.
void QVSocialPlatform::OnGameCenterAuthenticateComplete(std::string_view message) {
    const std::optional signIn = SocialMessages::ReadSignIn(message);
    if (!signIn) return LogWarning("A sign-in message names no player, and is dropped.");

    const bool hasChanged = signIn->isSignedIn != m_user.authenticated;
    const bool isAnother = signIn->isSignedIn && signIn->userID != m_user.id;
    m_user.authenticated = signIn->isSignedIn;
    if (!signIn->isSignedIn) {
        if (hasChanged) EventDispatch::GenerateEvent("OnGameCenterLogout");
        return;
    }
    m_user.id = signIn->userID;
    m_user.userName = signIn->userName;
    if (hasChanged) EventDispatch::GenerateEvent("OnGameCenterLogin");
    if (isAnother) EventDispatch::GenerateEvent("OnSocialUserIdChanged");
    AttributionSdk::SendEvent("af_complete_registration", {{"af_registration_method", "gamecenter"}});
}

void QVSocialPlatform::LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) {
    std::vector<SocialUserProfile> profiles;
    for (const std::string& id : ids)
        if (const auto found = m_userProfiles.find(id); found != m_userProfiles.end())
            profiles.push_back(found->second);
    Tell(answer, profiles);
}

const SocialUserProfile* QVSocialPlatform::GetUserProfileFromUserName(std::string_view userName) const {
    for (const auto& [id, profile] : m_userProfiles)
        if (profile.userName == userName) return &profile;
    return nullptr;
}

void QVSocialPlatform::InviteFriend(std::string_view userID) const {
    ServiceCalls::Record("GameServices.Invite", {{"user", userID},
                                                 {"heading", StringTable::GetString("INVITE_HEADING"_text)},
                                                 {"message", StringTable::GetString("INVITE_MESSAGE"_text)}});
}

void QVSocialPlatform::ResetGameCenterAchievements() const {
    LogWarning("Clearing Game Center achievements is not supported on this platform");
}

void QVSocialPlatform::ReportScore(std::int64_t score, std::string_view boardID, Answer<bool> answer) {
    if (m_sendScoreCallback) return;
    m_sendScoreCallback = std::move(answer);
    ServiceCalls::Record("GameServices.ReportScore", {{"board", boardID}, {"score", ToText(score)}});
}

void QVSocialPlatform::OnGameCenterSendScoreComplete(std::string_view message) {
    Tell(std::exchange(m_sendScoreCallback, {}), EqualIgnoringCase(message, "true"));
}

void QVSocialPlatform::LoadScores(SocialLeaderboard& board, Answer<bool> answer) {
    if (m_loadScoresCallback) return;
    m_loadScoresBoard = board;
    m_loadScoresCallback = std::move(answer);
    ServiceCalls::Record("GameServices.LoadScores",
                         {{"board", board.id}, {"scope", ToText(board.userScope)}, {"count", ToText(board.count)}});
}

// Stores the scores of a leaderboard message and the profiles of new players. Adds only one profile in each frame, to
// spread the work.
Routine QVSocialPlatform::ProcessQueuedLeaderboard(std::string message) {
    const std::optional rows = SocialMessages::ReadLeaderboard(message);
    if (!rows) {
        OnRefreshFailed();
        co_return;
    }
    std::vector<SocialScore> scores;
    for (const SocialMessages::Row& row : *rows) {
        scores.push_back(row.score);
        const std::string& id = row.score.userID;
        if (m_userProfiles.contains(id)) continue;
        m_userProfiles[id] = {id, row.userName, /*isFriend=*/true, QVSociaIImageHelper::getImage(row.picture),
                              row.source};
        co_await NextFrame();
    }
    if (m_loadScoresBoard) m_loadScoresBoard->scores = std::move(scores);
    EndLoad(/*success=*/true);
}

// Ends the loading of scores. Clears the callback before it is called, because the called function may start the next
// load.
void QVSocialPlatform::EndLoad(bool success) {
    m_loadScoresBoard = {};
    Tell(std::exchange(m_loadScoresCallback, {}), success);
}
