#include "shell/loading/LoadingScreenFlow.h"
#include "common/events/EventDispatch.h"
#include "core/routines/QVCoroutine.h"
#include "engine/graphics/renderers/Painter.h"
#include "shell/loading/LoadingScreenProperties.h"
#include "shell/loading/LoadingScreenType.h"

REGISTER_TYPE(LoadingScreenFlow);

namespace {

struct Instances {
    std::vector<Ref<LoadingScreenFlow>> flows;
};

}

bool LoadingScreenFlow::IsLoadingScreenActive() {
    return std::ranges::any_of(Shared<Instances>().flows,
                               [](auto flow) { return flow && flow->Active() && flow->m_transitionState; });
}

Ref<LoadingScreenFlow> LoadingScreenFlow::Find(std::string_view name) {
    for (const Ref<LoadingScreenFlow> flow : Shared<Instances>().flows)
        if (flow && flow->Name() == name) return flow;
    return {};
}

void LoadingScreenFlow::OnCreate() { Shared<Instances>().flows.push_back(this); }

void LoadingScreenFlow::OnStart() {
    EventDispatch::RegisterInterest("RequireComplianceManagerAccess", this,
                                    &LoadingScreenFlow::Event_RequireComplianceManagerAccess);
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &LoadingScreenFlow::Event_LegalAccessGranted);
    EventDispatch::RegisterInterest("ShowAgeTip", this, &LoadingScreenFlow::Event_ShowAgeTip);

    GetObject().FindAllBelow(m_identDisplays, Include::Inactive);
    for (const Ref<LoadingScreenType> card : m_identDisplays) {
        card->SetTransitionState(0);
        card->GetObject().SetActive(false);
    }
    std::ranges::sort(m_identDisplays, {}, [](auto card) { return card->GetLoadingScreenProperties().ScreenOrder(); });
}

void LoadingScreenFlow::OnUpdate() {
    if (!m_transitionState) return;
    (this->*m_transitionState)();
    Shared<Painter>().CopyAhead();
}

void LoadingScreenFlow::OnDestroy() {
    if (m_transitionState && m_currentIndex <= LastIndex() && m_identDisplays[m_currentIndex]) Finish();
}

void LoadingScreenFlow::StartFlow(bool delayPresentation, Callback<bool()> isTrackGenerated) {
    // If the loading screen is already running, hide its current picture, because it starts again with the first one.
    if (m_transitionState && m_currentIndex > 0) Card().GetObject().SetActive(false);
    m_isTrackGenerated = isTrackGenerated;
    m_currentIndex = 0;
    m_transitionState = delayPresentation ? &LoadingScreenFlow::DelayStart : &LoadingScreenFlow::TransitionInStart;
}

LoadingScreenType& LoadingScreenFlow::Card() const { return *m_identDisplays.at(m_currentIndex); }

void LoadingScreenFlow::DelayStart() {
    m_delayTime = 0;
    m_transitionState = &LoadingScreenFlow::Delay;
}

void LoadingScreenFlow::Delay() {
    m_delayTime += Clock::FrameTime();
    if (m_delayTime >= FixedDelayTime) m_transitionState = &LoadingScreenFlow::TransitionInStart;
}

void LoadingScreenFlow::TransitionInStart() {
    m_transitionValue = 0;
    Card().GetObject().SetActive(true);
    Card().SetTransitionState(0);
    m_transitionRate = 1 / Card().GetLoadingScreenProperties().TransitionTime();
    m_transitionState = &LoadingScreenFlow::TransitionIn;
    m_transitionInStart(m_currentIndex, LastIndex());
}

void LoadingScreenFlow::TransitionIn() {
    Fade(1);
    if (m_transitionValue < 1) return;
    m_transitionState = &LoadingScreenFlow::DisplayStart;
    m_transitionInFinish(m_currentIndex, LastIndex());
}

void LoadingScreenFlow::DisplayStart() {
    m_displayTime = 0;
    m_transitionState = &LoadingScreenFlow::Display;
}

void LoadingScreenFlow::Display() {
    m_displayTime += Clock::FrameTime();
    if (CardMayLeave()) m_transitionState = &LoadingScreenFlow::TransitionOutStart;
}

bool LoadingScreenFlow::CardMayLeave() const {
    if (m_displayTime < Card().GetLoadingScreenProperties().DisplayTime() || m_legalsBlocking || m_showTip)
        return false;
    if (OnLastIdent() && !m_assetsLoaded) return false;
    return !m_isTrackGenerated || m_isTrackGenerated();
}

void LoadingScreenFlow::TransitionOutStart() {
    m_transitionValue = 1;
    m_transitionState = &LoadingScreenFlow::TransitionOut;
    m_transitionOutStart(m_currentIndex, LastIndex());
}

void LoadingScreenFlow::TransitionOut() {
    Fade(-1);
    if (m_transitionValue > 0) return;
    m_transitionState = &LoadingScreenFlow::Finish;
    m_transitionOutFinish(m_currentIndex, LastIndex());
}

void LoadingScreenFlow::Finish() {
    Card().GetObject().SetActive(false);
    m_transitionState = OnLastIdent() ? nullptr : &LoadingScreenFlow::TransitionInStart;
    if (m_transitionState) ++m_currentIndex;
}

void LoadingScreenFlow::Fade(float direction) {
    m_transitionValue = std::clamp(m_transitionValue + direction * m_transitionRate * Clock::FrameTime(), 0.0f, 1.0f);
    Card().SetTransitionState(m_transitionValue);
}

void LoadingScreenFlow::Event_LegalAccessGranted() { QVCoroutine::Start(StopLegalsBlocking()); }

Routine LoadingScreenFlow::StopLegalsBlocking() {
    co_await NextFrame();
    m_legalsBlocking = false;
}
