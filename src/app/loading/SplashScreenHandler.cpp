#include "app/loading/SplashScreenHandler.h"
#include "common/bundles/AssetManager.h"
#include "common/bundles/FileDownloader.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/platform/PlatformUtils.h"
#include "core/systems/ProcessManager.h"
#include "engine/assets/BundleRequest.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/io/Paths.h"
#include "engine/io/Preferences.h"
#include "engine/io/Urls.h"
#include "menus/liveevents/effects/EventEffectLoadingScreen.h"
#include "progress/liveevents/EventManager.h"
#include "shell/loading/LoadingScreenFlow.h"

namespace {

constexpr std::string_view bundlePreference = "SplashScreenAssetBundleKey";
constexpr std::string_view hashPreference = "SplashScreenAssetBundleHash";

bool NoLoadingScreenShows() { return !LoadingScreenFlow::IsLoadingScreenActive(); }

std::string GetAssetBundleHashString(std::string_view bundleName) {
    const AssetBundleInfo* info = AssetManager::Instance()->Catalogue().GetBundleInfo(bundleName);
    return info ? info->hash.ToText() : "";
}

// Returns the download address of a bundle. Doesn't use the bundle catalogue, which may not be loaded yet.
std::string GetWebRequestPath(std::string_view bundleName) {
    return fmt::format("{}{}/{}", FileDownloader::GetCdnExternalAssetBundlesURL(),
                       PlatformUtils::GetActivePlatformIdentifier(), Urls::EscapePart(bundleName));
}

Ref<Texture> LoadPicture(AssetBundle& bundle, std::string_view name) {
    const std::optional<std::string> path = BundledAsset::GetAssetPathInBundle(bundle, name);
    return path ? bundle.Load<Texture>(*path) : nullptr;
}

}

SplashScreenHandler::SplashScreenHandler() {
    using Quovell::SystemAction;
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&SplashScreenHandler::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&SplashScreenHandler::Shutdown>(this));
}

void SplashScreenHandler::SetupLoadingScreenEffect(const std::string& bundleName) {
    if (m_splashScreenSetupInProgress) return;
    if (!Paths::IsPlainName(bundleName)) return QVOutput::LogError("\"{}\" is no name of a bundle", bundleName);
    const std::string hash = GetAssetBundleHashString(bundleName);
    const bool isShown = m_activeSplashScreen && EqualIgnoringCase(m_activeSplashScreen->Name(), bundleName);
    if (isShown && hash == Preferences::GetText(hashPreference)) return;

    Preferences::SetText(bundlePreference, bundleName);
    Preferences::SetText(hashPreference, hash);
    StartRoutine(*this, SetupFromExternalAssetBundle(bundleName, hash));
}

void SplashScreenHandler::OnLoadingScreenEffectEnded() {
    if (!m_activeSplashScreen || m_assetBundleUnloadInProgress) return;
    Preferences::Delete(bundlePreference);
    Preferences::Delete(hashPreference);
    StartRoutine(*this, UnloadActiveAssetBundle());
}

void SplashScreenHandler::Initialise() {
    if (std::exchange(m_initialised, true)) return;
    EventDispatch::RegisterInterest("EventAction", this, &SplashScreenHandler::Event_EventAction);
    const std::string remembered = Preferences::GetText(bundlePreference);
    if (!remembered.empty())
        StartRoutine(*this, SetupFromExternalAssetBundle(remembered, Preferences::GetText(hashPreference)));
}

void SplashScreenHandler::Shutdown() { EventDispatch::UnregisterInterest("EventAction", this); }

void SplashScreenHandler::Event_EventAction(const Event&, Event::EventActions) {
    if (const auto effect = EventManager::GetEffectOfType<EventEffectLoadingScreen>())
        SetupLoadingScreenEffect(effect->SplashAssetBundle());
    else OnLoadingScreenEffectEnded();
}

Routine SplashScreenHandler::SetupFromExternalAssetBundle(std::string bundleName, std::string hash) {
    m_splashScreenSetupInProgress = true;
    if (m_activeSplashScreen) co_await Until(&NoLoadingScreenShows);
    co_await Until([this] { return !m_assetBundleUnloadInProgress; });

    const BundleRequest request(GetWebRequestPath(bundleName), BundleVersion::Parse(hash), 0,
                                BundleRequest::Source::Network);
    co_await request;
    // If the download fails, leave m_splashScreenSetupInProgress true. This prevents further downloads until the game
    // is restarted.
    if (!request.Bundle()) co_return;

    co_await UnloadActiveAssetBundle();
    m_loadedAssetBundle = request.Bundle();
    m_activeSplashScreen = LoadPicture(*m_loadedAssetBundle, bundleName);
    m_splashScreenSetupInProgress = false;
}

Routine SplashScreenHandler::UnloadActiveAssetBundle() {
    m_assetBundleUnloadInProgress = true;
    if (m_activeSplashScreen) co_await Until(&NoLoadingScreenShows);
    if (const Ref<AssetBundle> bundle = std::exchange(m_loadedAssetBundle, {})) bundle->Unload();
    m_activeSplashScreen = {};
    m_assetBundleUnloadInProgress = false;
}
