#include "menus/mainmenu/VriskPromoHandler.h"
#include "common/Quitting.h"
#include "common/VersionIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/QVLanguageState.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/io/Folders.h"
#include "progress/tutorial/FTUEManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/gestures/GestureMonitorBlocker.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(VriskPromoHandler);

void VriskPromoHandler::OnStart() {
    EventDispatch::RegisterInterest("MainMenuActive", this, &VriskPromoHandler::Event_MainMenuActive);
}

void VriskPromoHandler::Event_MainMenuActive() {
    if (!KVXPromo::IsSupported()) return;
    KVXPromo::Initialise({.AppHandler = this,
                          .PersistentDataPath = Folders::Data(),
                          .LanguageId = std::string(QVLanguageState::GetExtension()),
                          .AppVersion = std::string(VersionIdentifiers::Version),
                          .RouterPropertyName = "vrisk_router"});
}

bool VriskPromoHandler::CanShowLaunchButton() { return FTUEManager::AllowNormalGameplay(); }

void VriskPromoHandler::OnShowFullScreenView(const KVXPromoAd&) {
    GestureMonitorBlocker::BlockGestures();
    MenuStack::KVXPromoShown();
    GameAnalyticsCollector::AdWatchedEvent("KVXPromo", AdFormatType::Interstitial, "", "");
}

void VriskPromoHandler::OpenStorePage(const KVXPromoAd& ad) {
    if (const Result<> opened = Device::OpenAddress(ad.StoreURL); !opened) QVOutput::LogWarning(opened.error());
}

void VriskPromoHandler::OnCloseFullScreenView() {
    GestureMonitorBlocker::AllowGestures();
    if (!Quitting::IsQuitting()) MenuStack::KVXPromoClosed();
}
