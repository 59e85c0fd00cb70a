#include "menus/rewards/DialogContent_PlayerReward.h"
#include "menus/rewards/Dialog_PlayerReward.h"
#include "menus/store/purchases/Dialog_OfferwallReward.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DialogContent_PlayerReward);

namespace {
using enum RewardReason;
constexpr Strings congratulations = "DIALOG_CONGRATS"_text;

// Reasons that aren't listed use the default texts.
constexpr struct {
    RewardReason reason;
    DialogContent_PlayerReward::Content content;
} dialogContent[] = {
    {BeatHighScore, {congratulations, "REWARD_REASON_BEAT_HIGH_SCORE"_text}},
    {Ran5000Meters, {congratulations, "REWARD_REASON_TRAVELLED_5000_METERS"_text}},
    {PostedToSocial, {congratulations, "REWARD_REASON_POSTED_TO_SOCIAL"_text}},
    {AllAchievements, {congratulations, "REWARD_REASON_ALL_ACHIEVEMENTS"_text}},
    {FacebookLogin, {"FACEBOOK_LOGIN_COMPLETE_TITLE"_text, "FACEBOOK_LOGIN_COMPLETE_BODY"_text}},
    {FacebookLike, {"FACEBOOK_LIKE_TITLE"_text, "FACEBOOK_LIKE_BODY"_text}},
    {TwitterFollow, {"TWITTER_FOLLOW_TITLE"_text, "TWITTER_FOLLOW_BODY"_text}},
    {RateMe, {"RATE_ME_TITLE"_text, "RATE_ME_BODY"_text}},
    {WatchVideo, {"WATCH_VIDEO_TITLE"_text, "WATCH_VIDEO_BODY"_text}},
    {TutorialComplete, {"COMPLETE_TUTORIAL_TITLE"_text, "COMPLETE_TUTORIAL_BODY"_text}},
    {WheelOfFortuneNormalPrize, {"DIALOG_WHEEL_NORMAL_PRIZE_TITLE"_text, "DIALOG_WHEEL_NORMAL_PRIZE_BODY"_text}},
    {GooglePlayLogin, {"GOOGLEPLUS_LOGIN_COMPLETE_TITLE"_text, "GOOGLEPLUS_LOGIN_COMPLETE_BODY"_text}},
    {TournamentWinner, {congratulations, "REWARD_REASON_TOURNAMENT_WINNER"_text}},
    {DailyReward, {congratulations, "REWARD_REASON_DAILYREWARD"_text}},
    {MissionsSetComplete, {"REWARD_MISSIONS_COMPLETE"_text}},
    {MapActivity, {"MAP_ACTIVITY"_text}},
    {DoubleDailyReward, {congratulations, "DOUBLE_DAILY_REWARD_DOUBLE_YOUR_REWARD"_text, "BUTTON_YEAH"_text}},
    {DoubleDailyRewardConfirmation, {congratulations, "DOUBLE_DAILY_REWARD_YOU_HAVE_DOUBLED"_text}},
    {OfferWallReward, {congratulations, "OFFERWALL_REWARD"_text}},
    {XpLevelUp, {"XP_LEVEL_UP"_text}},
    {UpgradedBuilderZone, {"UPGRADED_BUILDER_ZONE"_text}},
    {CompletedBuilderZone, {"COMPLETED_BUILDER_ZONE"_text}},
    {FtueFirstBuild, {Strings::NONE}},
    {CohortRewardSystem, {Strings::NONE}},
    {OneOffPromo, {Strings::NONE}},
    {CardsRewarded, {"REWARD_CHARACTER_CARDS_TITLE"_text}},
};
}

DialogContent_PlayerReward::Content DialogContent_PlayerReward::GetContent(Reason reason) {
    for (const auto& row : dialogContent)
        if (row.reason == reason) return row.content;
    return {};
}

void DialogContent_PlayerReward::OnStart() {
    RewardAnnouncement::OnDisplay().Add(Bind<&DialogContent_PlayerReward::ActivateAndShowContent>(this));
}

void DialogContent_PlayerReward::DelayShow(bool delayed) {
    if (IsNull()) return;
    Instance()->m_showDelayed = delayed;
    if (delayed) return;
    if (const auto held = std::exchange(Instance()->m_delayedShow, {})) Instance()->ActivateAndShowContent(*held);
}

void DialogContent_PlayerReward::ActivateAndShowContent(const RewardAnnouncement& announcement) {
    if (m_showDelayed) {
        m_delayedShow = announcement;
    } else if (announcement.dialogReason == OfferWallReward) {
        Dialog_OfferwallReward::Display(announcement.quantity);
    } else {
        m_stackedContent.push_back(announcement);
        if (m_stackedContent.size() > ContentPoolSize) m_stackedContent.pop_front();
        else DialogStack::ShowDialog(DialogID);
        if (announcement.dialogType == DialogType::DoubleRewardConfirmation) m_doubleDialog->EndOffer();
    }
}

// Shows the newest reward. Removes it from the queue now, not when the dialog closes: by then, a newer reward may be at
// the end of the queue.
void DialogContent_PlayerReward::Action_ShowNewest() {
    if (m_stackedContent.empty()) return DialogStack::HideDialog(DialogID);
    const RewardAnnouncement newest = std::move(m_stackedContent.back());
    m_stackedContent.pop_back();
    ViewFor(newest.dialogType).SetContent(newest);
}

void DialogContent_PlayerReward::Action_HideViews() {
    for (const auto& view : {m_simpleDialog, m_doubleDialog, m_cardsReward}) view->GetObject().SetActive(false);
}

Dialog_PlayerReward& DialogContent_PlayerReward::ViewFor(DialogType type) const {
    if (type == DialogType::SimpleReward) return *m_simpleDialog;
    return type == DialogType::CardsReward ? *m_cardsReward : *m_doubleDialog;
}
