#include "menus/promotions/crosspromo/KVXPromo.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "engine/device/Screen.h"
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "menus/promotions/crosspromo/KVXPResourceManager.h"
#include "menus/promotions/crosspromo/KVXPromoDataParser.h"
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenPlacement.h"
#include "menus/promotions/crosspromo/KVXPromoUI_LaunchButton.h"
#include "services/platform/ServiceSettings.h"

static constexpr std::size_t longestList = 64 << 10;

KVXPromo::KVXPromo() = default;
KVXPromo::~KVXPromo() = default;

void KVXPromo::WriteLog(std::string_view line) { QVOutput::Log("{}", line); }

KVXPResourceManager* KVXPromo::Pictures() {
    const KVXPromo* self = SharedIfMade<KVXPromo>();
    return self ? self->m_resourceManager.get() : nullptr;
}

void KVXPromo::Initialise(const Configuration& configuration) {
    const std::string& service = ServiceSettings::crossPromotion();
    if (Initialised() || service.empty()) return;
    KVXPromo& self = Self();
    self.m_config = configuration;
    self.m_metadataURL =
        fmt::format("{}?title=vrisk&version={}&country={}",
                    Paths::Join(service, configuration.DevelopmentMode ? "dev/info" : "prod/info"),
                    Urls::EscapePart(configuration.AppVersion), Urls::EscapePart(QVCore::GetDeviceISO2CountryCode()));
    self.m_resourceManager = std::make_unique<KVXPResourceManager>(configuration.PersistentDataPath,
                                                                   [&self] { self.TryActivateLaunchButton(); });
    ServerSync();
}

void KVXPromo::ServerSync() {
    KVXPromo& self = Self();
    if (!Initialised() || self.m_syncInProgress || self.IsButtonShowing() || self.IsViewShowing()) return;
    self.m_syncInProgress = true;
    self.m_resourceManager->DownloadMetaData(self.m_metadataURL,
                                             [&self](bool succeeded) { self.MetaDataDownloadCallback(succeeded); });
}

std::optional<KVXPromoMetaData> KVXPromo::Parse(std::string_view text) const {
    return KVXPromoDataParser::ParseMetadata(
        text, {m_config.RouterPropertyName, m_config.AppVersion, m_config.LanguageId, Screen::Size()});
}

void KVXPromo::MetaDataDownloadCallback(bool succeeded) {
    DebugLog("KVXPromo : Metadata download {}", succeeded ? "succeeded" : "failed");
    if (IsButtonShowing()) DebugLog("KVXPromo : Launch button became active during metadata download");
    else if (IsViewShowing()) DebugLog("KVXPromo : Full screen view became active during metadata download");
    else TakeMetaData();
    TryActivateLaunchButton();
}

void KVXPromo::TakeMetaData() {
    const std::string text = m_resourceManager->RequestMetaData();
    if (text.empty()) return DebugLog("KVXPromo : Metadata is null or empty");
    m_metaData = text.size() <= longestList ? Parse(text) : std::nullopt;
    if (!m_metaData) return;
    if (m_metaData->IsSystemEnabled) m_resourceManager->VerifyAdResources(m_metaData->allAds);
    else DebugLog("KVXPromo : System is disabled!");
}

bool KVXPromo::IsButtonShowing() const { return m_launchButton && m_launchButton->IsShowing(); }

void KVXPromo::LaunchButtonPlacementActive(KVXPromoUI_LaunchButton& button) {
    KVXPromo& self = Self();
    self.m_launchButton = button;
    if (!Initialised()) return;
    self.m_resourceManager->AllowNewAttempts();
    self.TryActivateLaunchButton();
}

void KVXPromo::LaunchButtonPlacementInactive(const KVXPromoUI_LaunchButton& button) {
    if (Self().m_launchButton.Get() == &button) Self().m_launchButton = {};
}

// Shows the launch button if there is an advert. Does nothing while ServerSync() is still downloading adverts or
// pictures; this function is called again when the downloads have ended.
void KVXPromo::TryActivateLaunchButton() {
    if (m_syncInProgress && m_resourceManager->HasPendingDownloads()) return;
    m_syncInProgress = false;
    if (!m_metaData || !m_metaData->IsSystemEnabled || !m_launchButton || m_launchButton->IsShowing()) return;
    if (m_config.AppHandler && m_config.AppHandler->CanShowLaunchButton())
        m_launchButton->TryActivateLaunchButton(m_metaData->launchButtonMeta, m_metaData->allAds);
}

void KVXPromo::OnShowLaunchButton(const KVXPromoAd& ad, int impression) {
    if (const auto handler = Config().AppHandler) handler->OnShowLaunchButton(ad, impression);
}

void KVXPromo::FullScreenViewRequestedFromLaunchButton(int adIndex) {
    KVXPromo& self = Self();
    self.m_adOnLaunchButtonWhenClicked = adIndex;
    const auto handler = Config().AppHandler;
    if (!handler || !self.m_metaData || adIndex >= std::ssize(self.m_metaData->allAds)) return;
    if (handler->OnFullScreenViewRequestedFromLaunchButton(self.m_metaData->allAds.at(adIndex)))
        RequestFullScreenView();
}

bool KVXPromo::IsViewShowing() const { return m_fullScreenPlacement && m_fullScreenPlacement->IsShowing(); }

void KVXPromo::RegisterFullScreenView(KVXPromoUI_FullScreenPlacement& placement) {
    Self().m_fullScreenPlacement = placement;
}

void KVXPromo::RequestFullScreenView(int firstAdIndex) {
    const KVXPromo& self = Self();
    if (!self.m_fullScreenPlacement || !self.m_metaData || self.m_metaData->allAds.empty()) return;
    const std::vector<KVXPromoAd>& ads = self.m_metaData->allAds;
    const int index = firstAdIndex == -1 ? self.m_adOnLaunchButtonWhenClicked : firstAdIndex;
    self.m_fullScreenPlacement->Show(ads, index >= 0 && index < std::ssize(ads) ? index : 0,
                                     self.m_metaData->PressToPlayString);
}

void KVXPromo::OnShowFullScreenView(const KVXPromoAd& ad) {
    if (const auto handler = Config().AppHandler) handler->OnShowFullScreenView(ad);
}

void KVXPromo::PlayForFreeButtonClicked(const KVXPromoAd& ad) {
    if (const auto handler = Config().AppHandler) handler->OpenStorePage(ad);
}

void KVXPromo::CloseFullScreenViewClicked() {
    if (const auto handler = Config().AppHandler) handler->OnCloseFullScreenView();
}
