#include "online/adverts/AdvertHarnessOverlay.h"
#include "app/stacks/BackButtonHandler.h"
#include "app/stacks/OverlaySystem.h"
#include "app/stacks/ScreenBlockController.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Window.h"
#include "online/platform/ServiceCalls.h"
#include "online/platform/ServiceSettings.h"

REGISTER_TYPE(AdvertHarnessOverlay);

void AdvertHarnessOverlay::OnCreate() {
    OverlayRoot::OnCreate();
    s_instance = this;
}

void AdvertHarnessOverlay::ActivateRewardedVideo(Ending onSuccess, Ending onFailure) {
    if (!s_instance || s_instance->m_video || !QVAdvertisement::IsRewardedVideoAvailable()) return onFailure();
    s_instance->StartVideo({std::move(onSuccess), std::move(onFailure)});
}

void AdvertHarnessOverlay::StartVideo(Video video) {
    m_video = std::move(video);
    OverlaySystem::Instance().ShowOverlay(this);
    // Buttons block the screen until the video has taken it over.
    if (ScreenBlockController::NotNull()) ScreenBlockController::Instance()->Lift();
    ProcessManager::GetSystem<QVAdvertisement>()->OnShown()(AdProviderType::Stub, AdFormatType::RewardedVideo);

    using enum ServiceSettings::VideoAnswer;
    const ServiceSettings::VideoAnswer answer = ServiceSettings::rewardedAnswer();
    if (answer == Aborted) ServiceCalls::Answer(Bind<&AdvertHarnessOverlay::Action_Abort>(this));
    else if (answer == Watched || !Window::Shown())
        ServiceCalls::Answer(Bind<&AdvertHarnessOverlay::Action_Continue>(this));
}

void AdvertHarnessOverlay::EndVideo(bool watched) {
    const std::optional<Video> video = std::exchange(m_video, {});
    if (!video) return;
    Close();
    ProcessManager::GetSystem<QVAdvertisement>()->OnHidden()(AdProviderType::Stub, AdFormatType::RewardedVideo);
    watched ? video->onSuccess() : video->onFailure();
}

bool AdvertHarnessOverlay::OnBackButton() {
    Action_Abort();
    return true;
}

void AdvertHarnessOverlay::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::VeryHighPriority); }

void AdvertHarnessOverlay::RemoveBackButtonListener() {
    StopListeningToBackButton(BackButtonHandler::VeryHighPriority);
}
