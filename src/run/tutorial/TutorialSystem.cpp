#include "run/tutorial/TutorialSystem.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "engine/text/Unicode.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltPhysics.h"
#include "run/player/input/ZoltController.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/templates/GameplayTemplateGenerator.h"
#include "run/tutorial/TutorialObstacle.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/loading/ZoneTransitionOverlay.h"

REGISTER_TYPE(TutorialSystem);

namespace {

const LogCategory<TutorialSystem> logCategory;

using enum PlayerStats::StatNames;
using Dialog = TutorialSystem::DialogType;

constexpr float slowdownAfterRespawn = 0.7f;

// Decides which dialog a gameplay template triggers. The template's name must contain the keyword. If several keywords
// fit, the first in this list counts.
constexpr std::pair<std::string_view, Dialog> keywords[] = {
    {"tutorialjumpbegin", Dialog::JumpBegin},
    {"tutorialjumphint", Dialog::JumpHint},
    {"tutorialjumpend", Dialog::JumpEnd},
    {"tutorialrollbegin", Dialog::RollBegin},
    {"tutorialrollhint", Dialog::RollHint},
    {"tutorialrollend", Dialog::RollEnd},
    {"tutorialstrafebegin", Dialog::StrafeBegin},
    {"tutorialstrafehint", Dialog::StrafeHint},
    {"tutorialstrafeend", Dialog::StrafeEnd},
    {"tutorialattackbegin", Dialog::AttackBegin},
    {"tutorialattackhint", Dialog::AttackHint},
    {"tutorialattackend", Dialog::AttackEnd},
    {"tutorialbank", Dialog::Bank},
    {"tutorialvriskgetrings", Dialog::VriskRings},
    {"tutorialvriskpressbutton", Dialog::VriskButton},
    {"tutorialvriskautotrigger", Dialog::Undefined},
    {"tutorialvriskfinish", Dialog::VriskFinish},
    {"snapfin", Dialog::SnapfinJump},
    {"tutorialend", Dialog::Complete},
};

// The steps of the tutorial, as reported to analytics. Each step has the same index as its trigger in m_dialogTriggers.
constexpr struct {
    const char *step, *code;
    bool attributionOnly = false;
} funnelSteps[] = {
    {"Swipe sideways", "110"},        {"Swipe jump", "111"},         {"Swipe roll", "112"},   {"Roll attack", "113"},
    {"Snapfin gap - JumpTap", "115"}, {"Collect rings", "120"},      {"Vrisk button", "121"}, {"Bank rings", "122"},
    {"Rings banked", "123", true},    {"Free Prismor", "124", true}, {"End", "125", true},
};

}

TutorialSystem::TutorialSystem() = default;
TutorialSystem::~TutorialSystem() = default;

void TutorialSystem::OnCreate() {
    s_instance = this;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    LoadEvent::RegisterInterest(this, &TutorialSystem::Event_OnGameDataLoaded);
    listen("OnNewGameStarted", &TutorialSystem::Event_OnNewGameStarted);
    listen("StartGameState", &TutorialSystem::Event_StartGameState);
    listen("TutorialOnBankingStarted", &TutorialSystem::Event_TutorialOnBankingStarted);
    listen("OnEnemyKilled", &TutorialSystem::Event_OnEnemyKilled);
    listen("SnapfinInputTriggered", &TutorialSystem::Event_SnapfinInputTriggered);
    Reset(/*fullReset=*/true);
}

void TutorialSystem::OnUpdate() {
    if (!TutorialProgress::Instance()->ShowsTutorial() || m_celebratingAnimalFriend) return;
    ProcessRequests();
    UpdateErrorPopup();
}

void TutorialSystem::SetShown(bool shown) {
    TutorialProgress::Instance()->SetShown(shown);
    ClearTutorialPanels();
}

void TutorialSystem::ClearTutorialPanels() {
    for (const Ref<Object> panel : GetObject().Children()) panel->SetActive(TutorialProgress::IsTutorialEnabled());
}

void TutorialSystem::Enable() { s_instance->SetShown(false); }

void TutorialSystem::Disable() {
    TutorialSystem& self = *s_instance;
    self.ReportStep(self.m_previousSection);
    self.m_previousSection = self.m_dialogToCheck;
    self.m_deceleration = 0;
    self.m_trackTutorialActive = false;
    self.SetShown(true);
    EventDispatch::GenerateEvent("TutorialDisabled");
}

void TutorialSystem::SetAutoskip(bool skip) {
    TutorialProgress::Instance()->SetAutoskip(skip);
    if (skip) {
        Disable();
        PlayerStats::SetStat(NumberOfSessions_Total, std::max(PlayerStats::GetStat(NumberOfSessions_Total), 2));
        PlayerStats::SetStat(NumberOfRuns_Total, std::max(PlayerStats::GetStat(NumberOfRuns_Total), 1));
    }
    EnableAllControls(true);
}

void TutorialSystem::ReportStep(int index) const {
    if (index < 0 || index >= std::ssize(funnelSteps)) return;
    const auto& [step, code, attributionOnly] = funnelSteps[index];
    ConditionalLog(step);
    if (!attributionOnly)
        GameAnalyticsCollector::FtueEvent(step, code, "First run", int(m_deceleration * 100), /*useRaceID=*/true);
    AppsFlyerAnalyticsCollector::AfTutorialCompletionEvent(step, code);
}

void TutorialSystem::Event_StartGameState(AppMode mode) {
    if (mode == AppMode::Menu) m_cachedDistance = 0;
}

void TutorialSystem::Event_TutorialOnBankingStarted() {
    if (!TutorialProgress::Instance()->ShowsTutorial()) return;
    EnableAllControls(true);
    StartRoutine(EndFlow());
}

Routine TutorialSystem::EndFlow() {
    EventDispatch::GenerateEvent("OnTutorialCompletionFlowStarted");
    co_await Seconds(m_ftueCompleteDelay);
    EventDispatch::GenerateEvent("TutorialComplete");
    co_await Seconds(m_ftueEndDelay);
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    AppModes::RequestGameOver(/*allowRespawn=*/false);
    co_await NextFrame();
    EventDispatch::GenerateEvent("TutorialRunEnded");
    Disable();
    PropertyStore::SaveDelayed(); // remember that the tutorial is over
}

void TutorialSystem::Reset(bool fullReset) {
    if (!s_instance) return;
    TutorialSystem& self = *s_instance;
    self.m_trackTutorialActive = TutorialProgress::Instance()->IsWanted();
    self.m_dialogTriggers.clear();
    self.m_dialogToCheck = self.m_homingKills = self.m_rollingKills = self.m_respawns = 0;
    self.m_respawnNotified = self.m_errorPopupActive = false;
    self.m_firstTrackSegment = nullptr;
    if (!fullReset) return;

    self.StopRoutines();
    self.m_currentSection = 0;
    self.m_cachedDistance = 0;
    self.m_requestType = DialogType::Undefined;
    self.m_obstacles.clear();
    self.m_currentObstacle = nullptr;
    self.m_currentActionTaken = nullptr;
    self.m_waitingForChopping = false;
}

// Returns all tutorial templates for the first track of a run, and none for later tracks.
TutorialSystem::TutorialSection TutorialSystem::CurrentSectionTemplates() {
    if (!s_instance || s_instance->m_currentSection > 0) return {};
    return {0, TrackGenerator::Instance()->TemplateGenerator().TutorialTemplateCount(),
            TutorialSection::Type::Survival};
}

void TutorialSystem::NotifySectionFinish() {
    if (s_instance && TutorialProgress::Instance()->ShowsTutorial() && s_instance->m_trackTutorialActive)
        ++s_instance->m_currentSection;
}

void TutorialSystem::NotifyTemplate(std::string_view name, float distance) {
    if (!s_instance || !s_instance->m_trackTutorialActive) return;
    auto& triggers = s_instance->m_dialogTriggers;
    const std::string lowerName = ToLower(name);
    const auto row =
        std::ranges::find_if(keywords, [&](const auto& keyword) { return lowerName.contains(keyword.first); });
    if (row == std::end(keywords) || row->second == DialogType::Undefined) return;
    if (triggers.size() < maximumNumberOfTrackTutorialDialogs)
        triggers.push_back({row->second, distance + s_instance->OffsetOf(row->second)});
}

void TutorialSystem::NotifySnapfinGap(float distance) {
    if (!s_instance || s_instance->m_dialogTriggers.empty()) return;
    DialogTriggerDescription& last = s_instance->m_dialogTriggers.back();
    if (last.m_type == DialogType::SnapfinJump) last.m_distance = distance - s_instance->m_snapfinJumpPushForward;
}

float TutorialSystem::OffsetOf(DialogType type) const {
    switch (type) {
    case DialogType::StrafeBegin: return m_distanceOffsetForPopupStrafeTrigger;
    case DialogType::JumpBegin: return m_distanceOffsetForPopupJumpTrigger;
    case DialogType::RollBegin: return m_distanceOffsetForPopupRollTrigger;
    case DialogType::AttackBegin: return m_distanceOffsetForPopupAttackTrigger;
    case DialogType::SnapfinJump: return m_distanceOffsetForPopupSnapfinJumpTrigger;
    case DialogType::VriskButton: return m_distanceOffsetForPopupVriskButtonTrigger;
    default: return 0;
    }
}

void TutorialSystem::UpdateSystem(float trackPosition) {
    if (!s_instance || !s_instance->m_trackTutorialActive || s_instance->m_celebratingAnimalFriend) return;
    s_instance->m_cachedDistance = trackPosition;
    s_instance->FireDueTrigger(trackPosition);
    s_instance->CheckObstaclesToSpeedDown(trackPosition);
}

void TutorialSystem::FireDueTrigger(float trackPosition) {
    if (m_dialogToCheck >= std::ssize(m_dialogTriggers) ||
        trackPosition <= m_dialogTriggers[m_dialogToCheck].m_distance)
        return;
    const int index = m_dialogToCheck++;
    const DialogType type = m_dialogTriggers[index].m_type;
    // SnapfinJump is the hint about jumping over a gap. A boosting runner flies over gaps, so skip the hint.
    if (type == DialogType::SnapfinJump && Zolt::IsBoosting()) return;

    m_requestType = type;
    if (TutorialProgress::Instance()->ShowsTutorial()) ReportStep(m_previousSection);
    m_deceleration = 0;
    m_previousSection = index;
}

void TutorialSystem::ProcessRequests() {
    using Self = TutorialSystem;
    const float slowdownPoint = -m_startSpeedDownDistance;
    switch (std::exchange(m_requestType, DialogType::Undefined)) {
    case DialogType::StrafeBegin:
        EventDispatch::GenerateEvent("TutorialStrafeBegin");
        AtObstacle(slowdownPoint, &Self::EnableStrafe_Left);
        break;
    case DialogType::JumpBegin:
        EventDispatch::GenerateEvent("TutorialJumpBegin");
        AtObstacle(slowdownPoint, &Self::EnableJump_True);
        AtObstacle(slowdownPoint, &Self::EnableStrafe_LeftAndRight);
        break;
    case DialogType::RollBegin:
        EventDispatch::GenerateEvent("TutorialRollBegin");
        AtObstacle(slowdownPoint, &Self::EnableRoll_True);
        AtObstacle(slowdownPoint, &Self::EnableStrafe_LeftAndRight);
        break;
    case DialogType::AttackBegin:
        m_guaranteeAnimalFriend = m_celebrateNextAnimalFriend = true;
        EventDispatch::GenerateEvent("TutorialAttackBegin");
        AtObstacle(slowdownPoint, &Self::EnableRoll_True);
        AtObstacle(slowdownPoint, &Self::EnableStrafe_LeftAndRight);
        AtObstacle(m_celebrateDistanceOffset, &Self::StartTutorialAnimal);
        break;
    case DialogType::SnapfinJump:
        EventDispatch::GenerateEvent("TutorialSnapfinJump");
        StartRoutine(DelayFunctionCallTillDistance(&Self::EnableJump_True, m_distanceOffsetForSnapfinJumpControl));
        StartRoutine(
            DelayFunctionCallTillDistance(&Self::EnableStrafe_LeftAndRight, m_distanceOffsetForSnapfinJumpControl));
        break;
    case DialogType::VriskRings:
        m_guaranteeAnimalFriend = true;
        EnableAllControlsExceptStrafe(false);
        EventDispatch::GenerateEvent("TutorialCollectRings");
        EventDispatch::GenerateEvent("OnAutoFillEnabled");
        break;
    case DialogType::VriskButton:
        EnableAllControlsExceptStrafe(false);
        EventDispatch::GenerateEvent("TutorialPressToVrisk");
        EventDispatch::GenerateEvent("OnAutoFillEnabled");
        break;
    case DialogType::VriskFinish:
        EventDispatch::GenerateEvent("OnAutoFillDisabled");
        EnableAllControlsExceptStrafe(false);
        break;
    case DialogType::Bank:
        EventDispatch::GenerateEvent("TutorialBankRings");
        EnableAllControlsExceptStrafe(false);
        break;
    default: break;
    }
}

void TutorialSystem::AtObstacle(float offset, Step step) {
    if (m_currentObstacle) StartRoutine(DelayFunctionCallTillDistance(step, m_currentObstacle->distance + offset));
}

Routine TutorialSystem::DelayFunctionCallTillDistance(Step step, float targetDistance) {
    co_await Until([&] { return m_cachedDistance >= targetDistance; });
    (this->*step)();
}

void TutorialSystem::SetControlType(ControlType type) {
    if (s_instance) s_instance->m_ControlType = type;
}

void TutorialSystem::EnableAllControls(bool enabled) {
    EnableStrafe(enabled, enabled);
    EnableAllControlsExceptStrafe(enabled);
}

void TutorialSystem::EnableAllControlsExceptStrafe(bool enabled) {
    EnableJump(enabled);
    EnableRoll(enabled);
}

void TutorialSystem::EnableStrafe(bool left, bool right) {
    const Ref<ZoltController> controller = Zolt::Controller();
    // While the game starts, the runner may not be loaded yet.
    if (!controller) return;
    left ? controller->AllowStrafeLeft() : controller->DisallowStrafeLeft();
    right ? controller->AllowStrafeRight() : controller->DisallowStrafeRight();
}

void TutorialSystem::EnableJump(bool enable) {
    if (const Ref<ZoltController> controller = Zolt::Controller())
        enable ? controller->AllowJump() : controller->DisallowJump();
}

void TutorialSystem::EnableRoll(bool enable) {
    if (const Ref<ZoltController> controller = Zolt::Controller())
        enable ? controller->AllowRoll() : controller->DisallowRoll();
}

bool TutorialSystem::GuaranteeAnimalFriend() {
    if (!s_instance || !std::exchange(s_instance->m_guaranteeAnimalFriend, false)) return false;
    if (s_instance->m_celebrateNextAnimalFriend) s_instance->CelebrateAnimalFriend();
    return true;
}

void TutorialSystem::CelebrateAnimalFriend() {
    m_celebrateNextAnimalFriend = false;
    StartRoutine(CallAfter(Seconds(m_animalMessageDelay * m_celebrateTimeScale),
                           [] { EventDispatch::GenerateEvent("TutorialAnimal"); }));
    EventDispatch::GenerateEvent("TutorialCelebrateAnimal");
}

Routine TutorialSystem::HandleAnimalCelebration() {
    m_celebratingAnimalFriend = true;
    const Finally ended([this] {
        m_celebratingAnimalFriend = false;
        ZoltPhysics::SetZoltTimeScale(1);
    });
    for (float time = 0; time < m_decelerateDuration + m_celebrateAnimalTime; time += Clock::UnscaledFrameTime()) {
        ZoltPhysics::SetZoltTimeScale(
            Lerp(1, m_celebrateTimeScale, m_deccelerationCurve.Evaluate(time / m_decelerateDuration)));
        co_await NextFrame();
    }
    for (float time = 0; time < m_accelerateDuration; time += Clock::UnscaledFrameTime()) {
        ZoltPhysics::SetZoltTimeScale(
            Lerp(m_celebrateTimeScale, 1, m_accelerationCurve.Evaluate(time / m_accelerateDuration)));
        co_await NextFrame();
    }
    EventDispatch::GenerateEvent("AnimalTutorialFinished");
}

void TutorialSystem::Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill) {
    if (!TutorialProgress::IsTutorialEnabled()) return;
    if (kill == Enemy::Kill::Rolling) ++m_rollingKills;
    if (kill == Enemy::Kill::Homing) ++m_homingKills;
}

void TutorialSystem::NotifyTrackSegment(Ref<TrackSegment> segment) {
    if (!m_firstTrackSegment) m_firstTrackSegment = segment;
}

void TutorialSystem::NotifyRespawn() {
    ++m_respawns;
    m_respawnNotified = true;
    ZoltPhysics::AccelerateZolt(1);
}

void TutorialSystem::UpdateErrorPopup() {
    if (std::exchange(m_respawnNotified, false)) {
        m_errorTime = 0;
        m_errorPopupActive = true;
        ZoltPhysics::SlowZolt(slowdownAfterRespawn);
    }
    if (!m_errorPopupActive) return;
    m_errorTime += Clock::FrameTime();
    m_errorPopupActive = m_errorTime <= m_errorPopupActiveDuration;
}

int TutorialSystem::GetCurrentSectionSuccessLevel() const {
    switch (CurrentSectionTemplates().type) {
    case TutorialSection::Type::Kill: return std::min(m_rollingKills, 2);
    case TutorialSection::Type::Survival: return 2 - std::min(m_respawns, 2);
    default: return 2;
    }
}
