#include "menus/mainmenu/CloudResync.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CloudResync);

namespace {

constexpr double synchronisationTick = 2;

}

void CloudResync::OnStart() {
    EventDispatch::RegisterInterest("OnSocialUserIdChanged", this, &CloudResync::Event_OnSocialUserIdChanged,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("MainMenuActive", this, &CloudResync::Event_MainMenuActive);
}

Routine CloudResync::ResyncCloud(SynchroniseCloud style) {
    if (!VriskServer::HasVriskServerInitialised() || m_resyncCloudActive) co_return;
    const bool isInstant = style == SynchroniseCloud::InstantSynchronise;
    if (!isInstant && Clock::UnscaledTime() - m_lastSyncTime <= MinSyncDelay) co_return;

    m_resyncCloudActive = true;
    const Finally end([this] { m_resyncCloudActive = false; });
    const MenuRoot& page = GetObject().Get<MenuRoot>();
    while (isInstant && page.IsHidden()) co_await Seconds(synchronisationTick);

    m_lastSyncTime = Clock::UnscaledTime();
    const ScreenBlockController::Block block;
    const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
    co_await server->Login();
    co_await server->SyncCloudSave();
}
