#include "app/boot/GameBoot.h"
#include "app/boot/LoadingWait.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/routines/QVCoroutine.h"
#include "core/systems/ProcessManager.h"
#include "progress/zones/SelectedZone.h"
#include "run/environment/SceneLoader.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/consent/AgeGateController.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/identity/AppUpdateNotificationHandler.h"
#include "services/server/VriskServer.h"
#include "services/social/Community.h"
#include "shell/stacks/DialogStack.h"

static VriskServer& Server() { return *ProcessManager::GetSystem<VriskServer>(); }

Routine GameBoot::Run(Callback<void()> onSaveLoaded) {
    EventDispatch::RegisterInterest("LegalAccessGranted", this, &GameBoot::Event_LegalAccessGranted);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &GameBoot::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("ResetGameState", this, &GameBoot::Event_ResetGameState);

    co_await LoadingWait("the DialogStack", &DialogStack::IsInitialized);
    co_await LoadingWait("the VriskLegalPlugin", &VriskLegalPlugin::NotNull);
    co_await NextFrame(); // lets the dialogs register, because the next event opens a dialog
    EventDispatch::GenerateEvent("RequireComplianceManagerAccess");
    co_await LoadingWait("the player's consent", [this] { return m_legalAccessGranted; }, Severity::Warning);
    LogInfo("Boot: access is granted");

    co_await Server().GetGatekeeper().Connect();
    LogInfo("Boot: the gatekeeper has been asked");
    QVCoroutine::Start(InitialiseServer());

    co_await NextFrame();
    co_await WaitForRoots();
    PropertyStore::Load();
    LogInfo("Boot: the save is loaded");
    onSaveLoaded();

    co_await Until([this] { return m_hasReloaded; });
    QVAdvertisement::Instance().Initialise();
    SetCanvasBounds::SetCanvasBoundHandler(*ProcessManager::GetSystem<BannerVisibilityManager>());

    co_await LoadingWait("the gatekeeper's settings", [this] { return m_gameDataGatekeeperReady; });
    co_await LoadingWait("the scenery", [] { return SceneLoader::Instance()->ScenesLoaded(); });
}

Routine GameBoot::InitialiseServer() {
    co_await LoadingWait("the player's age and sign-in", &Community::AuthenticationCompleted, Severity::Warning);
    LogInfo("Boot: the sign-in has ended");
    co_await AppUpdateNotificationHandler::DisplayUpdateDialogIfRequired();

    co_await Server().Login();
    co_await Server().SyncCloudSave();
    LogInfo("Boot: the server has been asked");
    Server().SetVriskServerInitialised();
    EventDispatch::GenerateEvent("NQStorePlugin_Started");

    co_await LoadingWait("the zones", [] {
        return TrackDatabaseAccessor::NotNull() && TrackDatabaseAccessor::Instance()->Initialised();
    });
    LogInfo("Boot: the zones are known");
    SelectedZone::Instance()->ChooseFirst();
    TrackDatabaseAccessor::Instance()->SetStartZone(int(SelectedZone::ID()));
}

void GameBoot::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated == GameData::GameDataTypes::Gatekeeper) m_gameDataGatekeeperReady = true;
}

Routine GameBoot::ConfirmAge() {
    if (m_isAgeConfirmed) co_return;
    co_await Until([this] { return m_gameDataGatekeeperReady && AgeGateController::UserHasEnteredAValidAge(); });
    m_isAgeConfirmed = true;
    EventDispatch::GenerateEvent("AgeConfirmed");
}
