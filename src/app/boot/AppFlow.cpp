#include "app/boot/AppFlow.h"
#include "app/boot/LoadingWait.h"
#include "app/loading/SplashScreenHandler.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/bundles/AssetDownloadCatalogues.h"
#include "common/bundles/AssetManager.h"
#include "common/bundles/AssetManagerConfiguration.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/Language.h"
#include "common/localisation/QVLanguageState.h"
#include "common/localisation/StringTable.h"
#include "core/properties/QVPropertyStore.h"
#include "core/routines/QVCoroutine.h"
#include "engine/assets/SceneLoading.h"
#include "engine/device/Fatal.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/graphics/assets/ShaderVariantCollection.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include "engine/io/Files.h"
#include "engine/ui/pointers/Button.h"
#include "menus/liveevents/InterstitialManager.h"
#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "menus/news/NewsfeedSystem.h"
#include "menus/promotions/OneOffPromoHandler.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/missions/MissionSystem.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/saves/SaveGameTools.h"
#include "progress/stats/StatListener.h"
#include "run/collectables/DailyCollectibleTrackSpawner.h"
#include "run/environment/SceneIdentifiers.h"
#include "run/springs/SpringRewardSystem.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/adverts/VriskAdSettings.h"
#include "services/adverts/VriskBannerProviderGameData.h"
#include "services/adverts/configuration/AdConfiguration.h"
#include "services/consent/AgeRestriction.h"
#include "services/platform/CrashReporter.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "services/platform/plugins/NQPlugin.h"
#include "services/server/VriskServer.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlaySystem.h"
#include "shell/stacks/ScreenBlockController.h"

using Quovell::QVPropertyStore;

REGISTER_TYPE(AppFlow);

namespace {

Setting<std::string> crashReporterId("crash-reporter-id", "zolt-vrisk", "the game's id in crash reports");
struct StoreName {
    std::string text;
};

void LoadAuthored(StoreName& name, const Authored& data, Loader& loader) {
    constexpr std::size_t shortestKey = 12;
    if (data.text.size() < shortestKey || data.text.contains('/'))
        return loader.Mistake(data, "it is a file's name of at least 12 letters");
    name.text = data.text;
}

Setting<StoreName>
    propertyStoreName("property-store", {"ZoltVriskProperties"},
                      "name and key of the small property file; after a change, the old file is not read");

constexpr int propertyStoreVersion = 1;
constexpr int targetFrameRate = 60;
constexpr double loginDelay = 3;

void GiveUpFor(std::string_view file) { Fatal::GiveUp(Fatal::DamagedInstallation(file)); }

// Stops the game if the bundle is missing or has the wrong size. Doesn't open the bundle, because that would take too
// long.
void RequireWhole(const std::string& bundle, bool hasFailed) {
    const AssetBundleInfo* info = AssetManager::Instance()->Catalogue().GetBundleInfo(bundle);
    if (!info)
        GiveUpFor(
            fmt::format("{} lacks \"{}\"", AssetManager::Instance()->Config().InAppBundleCatalogueFilename(), bundle));
    else if (hasFailed || Files::Size(info->path).value_or(0) != info->fileSizeBytes) GiveUpFor(info->path);
}

}

void AppFlow::OnStart() { StartRoutine(Boot()); }
void AppFlow::OnUpdate() { ProcessManager::ProcessSystemAction(SystemAction::Update); }

// Runs the steps of the start-up until the loading screen appears. No step has a time limit.
Routine AppFlow::Boot() {
    PrepareDevice();
    RegisterProcessManagerSystems();
    StartRoutine(StartSDK());
    QVPropertyStore::Load();

    co_await LoadingWait("the language", &Language::LanguageLoaded);
    LogInfo("Boot: the language is known");
    co_await PrepareContent();
    co_await LoadingWait("the publisher's login", [this] { return m_loginComplete; }, Severity::Warning);
    CheckInstallation();
    LogInfo("Boot: logged in with the publisher");

    StartLoadingScreen();
    ProcessManager::ProcessSystemAction(SystemAction::Initialise);
    m_systemsInitialised = true;
}

void AppFlow::PrepareDevice() {
    Screen::SetResolution(int(Screen::Width() * ResolutionScale), int(Screen::Height() * ResolutionScale));
    if (Window::Shown()) {
        Texture& icon = *m_windowIcon->GetTexture();
        Window::SetIcon({icon.Width(), icon.Height(), {icon.Bytes().begin(), icon.Bytes().end()}});
    }
    Screen::SetNeverSleeps(true);
    Screen::SetTargetFrameRate(targetFrameRate);
    PublisherSdk::Initialise({.loginSuccess = Bind<&AppFlow::LoginSuccess>(this),
                              .logoutSuccess = Bind<&AppFlow::LoginoutSuccess>(this),
                              .loginError = Bind<&AppFlow::LoginError>(this)});
    CrashReporter::SetDebugMode(false);
    CrashReporter::Initialise(crashReporterId());
    CrashReporter::EnableExceptionHandler();
    NQPlugin::OnActivate();
}

Routine AppFlow::PrepareContent() {
    const Ref<AssetManager> assets = AssetManager::Instance();
    co_await assets->Init(fmt::format("lang_{}", QVLanguageState::GetGameLanguageAsTwoLetterCode()), "lang_en");
    LogInfo("Boot: the catalogue is read");
    // Initialise this system before all others, because the first loading screen shows its picture.
    ProcessManager::ProcessSystemAction(ProcessManager::GetSystem<SplashScreenHandler>(), SystemAction::Initialise);
    co_await LoadEssentialGroup("preboot");
    LogInfo("Boot: the first bundles are in");
    if (const auto shaders = assets->LoadAsset<ShaderVariantCollection>("ShaderVariantCollection")) shaders->WarmUp();
}

void AppFlow::CheckInstallation() const {
    if (const std::string& texts = StringTable::Instance()->UnreadableFile(); !texts.empty()) GiveUpFor(texts);
}

Routine AppFlow::LoadEssentialGroup(std::string group) {
    const Ref<AssetManager> assets = AssetManager::Instance();
    assets->LoadBundleGroup(group);
    const Ref<Running> loading = StartRoutine(assets->WaitForAllBundlesToLoad());
    co_await LoadingWait(fmt::format("the bundles of the group {}", group), [=] { return !loading; });
    for (const std::string& bundle : assets->Config().GetBundlesForGroup(group))
        RequireWhole(bundle, assets->HasBundleFailedToLoad(bundle));
    co_await Until([] { return !Fatal::Reason(); });
}

// The systems receive lifecycle actions, such as Update, in the order of their registration here.
void AppFlow::RegisterProcessManagerSystems() {
    Adopt<VriskEmailRegistrationPlugin>();
    m_systems.push_back(ProcessManager::RegisterSystem(this));
    Adopt(std::make_unique<QVPropertyStore>(propertyStoreName().text, propertyStoreVersion, propertyStoreName().text));
    Adopt(std::make_unique<VriskServer>(&SaveGameTools::CompareActiveVsCloudProperties));
    Adopt<EventManager, OneOffPromoHandler, CharacterCardUISystem>();
    DialogRoot::SetAgeCheck(&AgeRestriction::IsRestricted);
    Adopt(std::make_unique<MenuStack>(&DailyRewards::DailyRewardsComeFirst, &Dialog_QuitConfirmation::Display));
    Adopt<OverlaySystem, BackButtonHandler, StatListener, MissionSystem, AssetDownloadCatalogues,
          DailyCollectibleSystem, DailyCollectibleTrackSpawner, InterstitialManager, LocalNotificationManager,
          RewardedVideoStatus, CharacterSaveDataManager, CharacterCardSystem, SplashScreenHandler, SpringRewardSystem,
          NewsfeedSystem>();
    RegisterAdvertisementSystems();
}

void AppFlow::Adopt(std::unique_ptr<ISystem> system) {
    m_systems.push_back(ProcessManager::AdoptSystem(std::move(system)));
}

void AppFlow::RegisterAdvertisementSystems() {
    Adopt(std::make_unique<QVAdvertisement>(std::make_unique<VriskAdSettings>(), m_adConfiguration));
    const bool isAdBannerStub = m_adConfiguration && m_adConfiguration->IsAdFormatTypeSupportedByAdProviderType(
                                                         AdFormatType::Banner, AdProviderType::Stub);
    Adopt(std::make_unique<BannerVisibilityManager>(
        /*skipBannerShow=*/true, VriskBannerProviderGameData::BottomSafeAreaPercentageConst, isAdBannerStub));
}

void AppFlow::ShutdownProcessManagerSystems() {
    if (std::exchange(m_systemsInitialised, false)) ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    for (const SystemRef<>& system : m_systems) ProcessManager::UnregisterSystem(system.SystemName());
}

void AppFlow::OnQuit() {
    if (QVCoroutine::InstanceIsValid()) QVCoroutine::Instance()->StopRoutines();
    ShutdownProcessManagerSystems();
}

// The last picture of the loading screen stays until HideLoadingScreen is called.
void AppFlow::StartLoadingScreen() {
    m_screenFlow->SetAssetsLoaded(false);
    m_screenFlow->SetTransitionInEnd(Bind<&AppFlow::OnIdentTransitionInFinished>(this));
    m_screenFlow->StartFlow(/*delayPresentation=*/true);

    EventDispatch::RegisterInterest("ResetGameState", this, &AppFlow::Event_ResetGameState);
}

void AppFlow::OnIdentTransitionInFinished(int index, int lastIndex) {
    if (index == lastIndex) StartGameTransition(State::OnLastIdent);
    else if (index == 0) StartRoutine(LoadGameScenes());
}

Routine AppFlow::LoadGameScenes() {
    co_await LoadEssentialGroup("appload");
    for (const std::string_view scene : GameScenes) co_await LoadScene(scene);
    SpriteAtlas::ForTag("store"); // load now, because the first prize in a run needs this atlas at once
    LogInfo("Boot: the game's scenes are in");
    m_bootUiRoot->SetActive(false);
    StartGameTransition(State::AssetsLoaded);
}

// Called twice: when the scenes are loaded, and when the loading screen shows its last picture. The second call opens
// the main menu.
void AppFlow::StartGameTransition(State reached) {
    m_state |= reached;
    if (HasFlag(m_state, State::AssetsLoaded) && HasFlag(m_state, State::OnLastIdent))
        AppModes::RequestReset(AppMode::Menu);
}

void AppFlow::Event_ResetGameState(AppMode) {
    EventDispatch::UnregisterInterest("ResetGameState", this);
    StartRoutine(HideLoadingScreen());
}

// Hides the loading screen as soon as the age page is closed.
Routine AppFlow::HideLoadingScreen() {
    while (m_screenFlow->ShowsAgeTip()) co_await NextFrame();
    m_screenFlow->GetObject().SetActive(false);
}

Routine AppFlow::StartSDK() {
    co_await Seconds(loginDelay);
    PublisherSdk::ShowLogin();
}

void AppFlow::LoginSuccess() {
    m_loginAgain->SetActive(false);
    if (const Ref<Object> eventSystem = std::exchange(m_qelboEventSystem, {})) eventSystem->Destroy();
    m_loginComplete = true;
}

void AppFlow::LoginError() {
    m_loginComplete = m_isRepeat = false;
    m_loginAgain->SetActive(true);
    if (std::exchange(m_isFirst, false))
        m_loginAgain->FindOrAdd<Button>().OnClick().Add(Bind<&AppFlow::TryToLoginAgain>(this));
    if (m_qelboEventSystem) m_qelboEventSystem->SetActive(true);
}

void AppFlow::TryToLoginAgain() {
    if (std::exchange(m_isRepeat, true)) return;
    if (m_qelboEventSystem) m_qelboEventSystem->SetActive(false);
    m_loginAgain->SetActive(false);
    PublisherSdk::ShowLogin();
}

void AppFlow::LoginoutSuccess() {
    if (m_loginComplete) StartRoutine(LoginoutSyncCloudSave());
    else LoginError();
}

// Called after the player has logged out of the publisher's account. Saves the player's progress to the cloud, then
// quits the game.
Routine AppFlow::LoginoutSyncCloudSave() {
    co_await Until(&DialogStack::IsInitialized);
    Ref<DialogRoot> tip;
    {
        const ScreenBlockController::Block block;
        tip = DialogStack::ShowDialog("s_dialog_tip_exit");
        const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
        if (server->ConnectionStatus() == VriskServer::ConnectStatus::Connected) co_await server->SyncCloudSave();
    }
    co_await Until([&] { return !tip || !tip->IsShowing(); });
    m_loginComplete = false;
    Quitting::QuitApplication();
}
