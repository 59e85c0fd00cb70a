#pragma once
#include "common/AppModes.h"
#include "common/bundles/AssetDownloadCatalogues.h"
#include "common/saves/PropertyStore.h"
#include "core/routines/QVCoroutine.h"
#include "engine/io/Folders.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/Account.h"
#include "services/server/MoodyServer.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/TestScreens.h"

// Test fixture with several devices, of which one is on at a time. Each has only the server's client, the save and an
// empty conflict dialog. All devices use the same server.
class DeviceTest : public CoreTest {
protected:
    static constexpr std::string_view rings = "Banked Rings Total", starRings = "Star Rings Total";
    static constexpr std::string_view runs = "NumberOfRuns_Total", happiness = "HappinessZone0";

    // Without `compareSaves`, no save counts as having progress of its own.
    explicit DeviceTest(CloudSave::Compare compareSaves = {}) : m_compareSaves(compareSaves) {
        ServiceSettings::homeEvents.Set(false);
    }

    // Kills the device that is on, lets time pass and starts this one, up to the load of its save.
    void SwitchOn(std::string_view device = "phone", int seconds = 60) {
        const std::int64_t now = Clock::DeviceMilliseconds();
        m_events.reset();
        m_world.emplace();
        MakeCore();
        Clock::SetDeviceMilliseconds(now + std::int64_t(seconds) * 1000);
        Folders::SetData(m_devices / device);
        m_server.Open();
        m_events.emplace();

        Shared<AppModes::State>().current = AppMode::Menu;
        ProcessManager::RegisterSystem<BackButtonHandler>();
        ProcessManager::AdoptSystem(std::make_unique<VriskServer>(m_compareSaves));
        ProcessManager::ProcessSystemAction(Client(), SystemAction::Initialise);
        ProcessManager::RegisterSystem<AssetDownloadCatalogues>();
        Make<DialogStack>();
        AddScreen<DialogRoot>(fmt::format("identifier: {}", CloudSave::ConflictDialog));
        RunFrames(1);
        Client().GetGatekeeper().Connect().RunToEnd();
        PropertyStore::Load();
    }
    void Boot(std::string_view device = "phone", int seconds = 60) {
        SwitchOn(device, seconds);
        Run(Client().Login());
        Sync();
    }
    // Runs the routine until it has ended, or until a dialog asks the player something.
    void Run(Routine routine) {
        const Ref<Running> running = QVCoroutine::Start(std::move(routine));
        for (int frames = 0; running && !IsAsked(); ++frames) {
            ASSERT_LT(frames, 200) << "it never ends";
            RunFrames(1, 0.25f);
        }
    }
    void Sync() { Run(Client().SyncCloudSave()); }
    static bool IsAsked() { return DialogStack::IsDialogShown(); }
    void Choose(Routine choice) {
        DialogStack::HideDialog();
        Run(std::move(choice));
    }

    static VriskServer& Client() { return *ProcessManager::GetSystem<VriskServer>(); }
    static CloudSave& Cloud() { return Account::Current().Save(); }
    static bool IsConnected() { return Client().ConnectionStatus() == VriskServer::ConnectStatus::Connected; }
    static int Has(std::string_view property) { return PropertyStore::GetActiveProperties().GetInt(property); }
    static void Earn(std::string_view property, int amount) {
        PropertyStore::Store(property, Has(property) + amount);
        EventDispatch::GenerateEvent("OnGameDataSaveRequest");
        PropertyStore::QuietSaveToFile();
    }

    const CloudSave::Compare m_compareSaves;
    TemporaryFolder m_devices;
    MoodyServer m_server;
    std::optional<EventLog> m_events;
};
