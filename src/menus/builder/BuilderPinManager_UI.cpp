#include "menus/builder/BuilderPinManager_UI.h"
#include "common/Quitting.h"
#include "common/audio/Audio.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "engine/graphics/Camera.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/BuilderPin_UI.h"
#include "menus/builder/HappinessBar.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/cameras/BehindCamera.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(BuilderPinManager_UI);

using Mode = BuilderPinUIMode;

namespace {

constexpr float readyPinInterval = 2, enableBackButtonDelay = 0.5f, highlightBackButtonDelay = 5;

bool CameraMoves(float tolerance) {
    const Ref<CameraTypeMain> camera = BehindCamera::GetMainCamera();
    return camera && camera->IsCameraTransitioning(tolerance);
}
bool CameraIsNearlyThere() { return !CameraMoves(0.1f); }

}

void BuilderPinManager_UI::Show() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("BuilderPinActivated", &BuilderPinManager_UI::Event_BuilderPinActivated);
    listen("BuilderPinCompleted", &BuilderPinManager_UI::Event_BuilderPinCompleted);
    listen("OnBuilderPinSelected", &BuilderPinManager_UI::Event_OnBuilderPinSelected);
    listen("OnBuilderPinExpanded", &BuilderPinManager_UI::Event_OnBuilderPinExpanded);
    listen("OnBuilderPinDeselected", &BuilderPinManager_UI::Event_OnBuilderPinDeselected);
    listen("BuilderWelcomeDialogDismissed", &BuilderPinManager_UI::Event_BuilderWelcomeDialogDismissed);
    listen("BuilderMenuHidden", &BuilderPinManager_UI::Close);
    listen("OnBuilderSceneLoadFinish", &BuilderPinManager_UI::Event_OnBuilderSceneLoadFinish);
    EventDispatch::RegisterInterest("CarouselZoneChanged", this, &BuilderPinManager_UI::ClearPins,
                                    EventDispatch::Priority::Highest);
    LoadEvent::RegisterInterest(this, &BuilderPinManager_UI::Event_OnGameDataLoaded);

    if (const Ref<RewardParticleSystem> particles = RewardParticleSystem::Instance()) {
        const auto callback = Bind<&BuilderPinManager_UI::StartParticleCallback>(this);
        particles->RemoveStartParticleCallback(RewardParticleType::Hearts, callback, /*failSilently=*/true);
        particles->AddStartParticleCallback(RewardParticleType::Hearts, callback);
    }
    HandlePinCreation();
}

void BuilderPinManager_UI::Close() {
    EventDispatch::UnregisterAllInterest(this);
    LoadEvent::UnregisterInterest(this);
    ClearPins();
}

// Removes all building pins from the page. If the pins were hidden, raises "OnBuilderPinsShow": without that event, the
// back button and the arrows to other zones could stay hidden.
void BuilderPinManager_UI::ClearPins() {
    if (Quitting::IsQuitting()) return;
    ContractSelectedPin();
    StopRoutines();
    if (std::exchange(m_pinsHidden, false)) EventDispatch::GenerateEvent("OnBuilderPinsShow");
    for (const Ref<BuilderPin_UI>& view : std::exchange(m_instantiatedPins, {}))
        if (view) view->GetObject().Destroy();
    m_selectedPin = nullptr;
    m_animatingParticles = false;
    if (FTUEManager::IsPhaseActive(FTUEPhase::PressBackInBuilder))
        FTUEManager::DeactivatePhase(FTUEPhase::PressBackInBuilder);
}

void BuilderPinManager_UI::Event_OnBuilderSceneLoadFinish() {
    ClearPins();
    StartRoutine(CreatePinsWhenReady());
}

Routine BuilderPinManager_UI::CreatePinsWhenReady() {
    co_await NextFrame();
    co_await Until([] { return !ZoneTransitionOverlay::IsActive(); });
    HandlePinCreation();
}

void BuilderPinManager_UI::HandlePinCreation() {
    if (BuilderPinManager::NotNull())
        for (const Ref<BuilderPin>& pin : BuilderPinManager::Instance()->ActivePins())
            StartRoutine(CreatePinWhenReady(pin));
    if (FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)) StartRoutine(HighlightBackButtonWhenNecessary());
    TriggerAnimateReadyPins();
}

Routine BuilderPinManager_UI::CreatePinWhenReady(Ref<BuilderPin> pin) {
    co_await WaitUntilCalm();
    if (!pin || FindView(pin) || !BuilderPinManager::Instance()->IsActive(pin)) co_return;

    BuilderPin_UI& view = CopyOf(*m_pinTemplate, GetObject());
    view.GetObject().SetName(pin->Name() + "_UI");
    view.Init(pin);
    m_instantiatedPins.push_back(view);
    Place(view);
    if (m_selectedPin) view.SetState(Mode::Hidden);
    else PlayPop();
}

Ref<BuilderPin_UI> BuilderPinManager_UI::FindView(Ref<BuilderPin> pin) const {
    for (const Ref<BuilderPin_UI>& view : m_instantiatedPins)
        if (pin && view->Pin() == pin) return view;
    return {};
}

void BuilderPinManager_UI::DestroyPin(Ref<BuilderPin> pin) {
    const Ref<BuilderPin_UI> view = FindView(pin);
    if (!view) return;
    view->SetState(Mode::Hidden);
    view->GetObject().Destroy();
    std::erase(m_instantiatedPins, view);
}

void BuilderPinManager_UI::Place(BuilderPin_UI& view) const {
    const Ref<BuilderPin> pin = view.Pin();
    const Ref<Camera> camera = Camera::Main();
    if (pin && camera)
        view.SetScreenPosition(view.IsExpanded() ? pin->UISelectedPinWorldPos() : pin->UIPinWorldPos(), *camera);
}

void BuilderPinManager_UI::OnLateUpdate() {
    if (m_instantiatedPins.empty() || (!m_forcePinUpdate && !CameraMoves(CameraTypeMain::CustomFloatEpsilon))) return;
    for (const Ref<BuilderPin_UI>& view : m_instantiatedPins) Place(*view);
    m_forcePinUpdate = false;
}

Routine BuilderPinManager_UI::ShowAllPinsWhenReady() {
    co_await WaitUntilCalm();
    if (m_selectedPin) co_return;
    for (const Ref<BuilderPin_UI>& view : m_instantiatedPins) view->UpdateState();
    m_pinsHidden = false;
    m_forcePinUpdate = true;
    if (!m_instantiatedPins.empty()) PlayPop();
    EventDispatch::GenerateEvent("OnBuilderPinsShow");
    TriggerAnimateReadyPins();
}

void BuilderPinManager_UI::HideAllPins() {
    m_pinsHidden = true;
    for (const Ref<BuilderPin_UI>& view : m_instantiatedPins) view->SetState(Mode::Hidden);
    StopRoutine(m_animatingReadyPins);
}

void BuilderPinManager_UI::PlayPop() const {
    if (!Audio::IsPlaying(m_pinPopAudio)) Audio::PlayClip(m_pinPopAudio, /*loop=*/false);
}

void BuilderPinManager_UI::TriggerAnimateReadyPins() {
    StopRoutine(m_animatingReadyPins);
    m_animatingReadyPins = StartRoutine(AnimateReadyPins());
}

// Bounces the markers of all unlocked buildings in turn, one marker every two seconds.
Routine BuilderPinManager_UI::AnimateReadyPins() {
    for (std::size_t turn = 0;;) {
        co_await Seconds(readyPinInterval);
        for (std::size_t tried = 0; tried < m_instantiatedPins.size(); ++tried) {
            BuilderPin_UI& view = *m_instantiatedPins[turn++ % m_instantiatedPins.size()];
            if (view.State() != Mode::Normal) continue;
            view.PlayReadyAnim();
            break;
        }
    }
}

void BuilderPinManager_UI::Event_OnBuilderPinSelected(Ref<BuilderPin> pin) {
    HideAllPins();
    m_selectedPin = pin;
    StartRoutine(ExpandPinAfterCameraTransition());
}

Routine BuilderPinManager_UI::ExpandPinAfterCameraTransition() {
    co_await NextFrame();
    co_await Until(&CameraIsNearlyThere);
    const Ref<BuilderPin_UI> view = FindView(m_selectedPin);
    if (!view) co_return;
    PlayPop();
    view->Expand();
}

void BuilderPinManager_UI::ContractSelectedPin() {
    if (const Ref<BuilderPin_UI> view = FindView(m_selectedPin)) view->Contract(/*removePreview=*/true);
}

void BuilderPinManager_UI::Event_OnBuilderPinDeselected(Ref<BuilderPin>) {
    m_selectedPin = nullptr;
    StartRoutine(ShowAllPinsWhenReady());
}

void BuilderPinManager_UI::Event_BuilderPinCompleted(Ref<BuilderPin> pin) {
    DestroyPin(pin);
    m_selectedPin = nullptr;
    // Wait for heart particles only if the building has animals, because only animals emit them.
    m_animatingParticles = RewardParticleSystem::NotNull() && !pin->ActiveAnimalFriends().empty();
    // The phase isn't active if the player has spent the gems of the welcome, and now builds with other gems.
    if (!FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)) {
        FTUEManager::MarkPhaseComplete(FTUEPhase::FirstBuild, /*performSave=*/true);
        FTUEManager::DisableHighlight();
        StartRoutine(WaitForBuildSequenceToComplete());
    }
    StartRoutine(ShowAllPinsWhenReady());
}

void BuilderPinManager_UI::StartParticleCallback(RewardParticleType, float duration) {
    StopRoutine(m_waitingForParticles);
    if (Active()) m_waitingForParticles = StartRoutine(WaitForParticles(duration));
}

Routine BuilderPinManager_UI::WaitForParticles(float duration) {
    co_await Seconds(duration);
    m_animatingParticles = false;
}

Routine BuilderPinManager_UI::WaitUntilCalm() const {
    co_await Until([this] { return !m_animatingParticles; });
    // Wait two frames, because the camera may not have started to move yet.
    co_await NextFrame();
    co_await NextFrame();
    co_await Until(&CameraIsNearlyThere);
}

void BuilderPinManager_UI::Event_BuilderWelcomeDialogDismissed() {
    // Don't point at the marker if the player has already opened the building's card: that would block the card.
    if (m_instantiatedPins.empty() || m_selectedPin) return;
    FTUEManager::EnableHighlight(m_instantiatedPins.front()->Marker(), /*visualDelay=*/0, /*enableSpotlight=*/false,
                                 /*enablePointer=*/true, /*enableBlocker=*/true, /*rotation=*/0);
}

Routine BuilderPinManager_UI::WaitForBuildSequenceToComplete() {
    {
        const ScreenBlockController::Block block;
        co_await Until([this] { return !m_animatingParticles; });
        co_await Until([] { return HappinessBar::IsNull() || !HappinessBar::Instance()->Animating(); });
        co_await Seconds(enableBackButtonDelay);
    }
    EventDispatch::GenerateEvent("FtueFirstBuildSequenceCompleted");
    co_await HighlightBackButtonWhenNecessary();
}

// Highlights the back button for a new player as soon as the player can't build anything more.
Routine BuilderPinManager_UI::HighlightBackButtonWhenNecessary() {
    constexpr FTUEPhase phase = FTUEPhase::PressBackInBuilder;
    const auto isSettled = [] { return FTUEManager::IsPhaseComplete(phase) || FTUEManager::IsPhaseActive(phase); };
    if (isSettled()) co_return;
    co_await Until([] {
        return BuilderPinManager::IsNull() ||
               std::ranges::none_of(BuilderPinManager::Instance()->ActivePins(), [](const Ref<BuilderPin>& pin) {
                   const ActivePinData terms = pin->Terms();
                   return terms.IsUnlocked() && terms.IsAffordable();
               });
    });
    co_await Seconds(highlightBackButtonDelay);
    if (!isSettled()) FTUEManager::ActivatePhase(phase);
}
