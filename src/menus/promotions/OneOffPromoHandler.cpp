#include "menus/promotions/OneOffPromoHandler.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Unicode.h"
#include "menus/liveevents/InterstitialManager.h"
#include "progress/promotions/OneOffPromo.h"
#include "progress/tutorial/FTUEManager.h"

namespace {

constexpr int interstitialPriority = -1;

Setting<bool> skipGifts("skip-gifts", false, "one-off promotions are not offered");

}

OneOffPromoHandler::OneOffPromoHandler() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&OneOffPromoHandler::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&OneOffPromoHandler::Shutdown>(this));
}

OneOffPromoHandler::~OneOffPromoHandler() = default;

void OneOffPromoHandler::Initialise() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &OneOffPromoHandler::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &OneOffPromoHandler::Event_MenuEnteringPage,
                                    EventDispatch::Priority::Lowest);
    StopRoutine(m_loadOneOffPromos);
    m_loadOneOffPromos = StartRoutine(*this, LoadOneOffPromos());
}

void OneOffPromoHandler::Shutdown() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutine(m_loadOneOffPromos);
    m_oneOffPromos.clear();
}

Routine OneOffPromoHandler::LoadOneOffPromos() {
    co_await Until([] { return AssetManager::NotNull() && AssetManager::Instance()->IsBundleLoaded(BundleName); });
    const auto list =
        AssetManager::Instance()->LoadAsset<OneOffPromoDataList>(AssetName, BundleName, /*okIfMissing=*/true);
    if (!list)
        co_return QVOutput::LogError("Can't find {}. Expected to find asset in bundle {}.", AssetName, BundleName);

    m_oneOffPromos.clear();
    for (const Ref<OneOffPromoData> data : list->Promotions())
        m_oneOffPromos.push_back(std::make_unique<OneOffPromo>(data->Name(), data->StartDate(), data->EndDate(),
                                                               data->CountryCodes(), data->Stages()));
    UpdateOneOffPromos();
}

void OneOffPromoHandler::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    m_serverDates = gameData.OneOffPromos();
    UpdateOneOffPromos();
}

void OneOffPromoHandler::UpdateOneOffPromos() {
    for (const GameData_OneOffPromo& dates : m_serverDates)
        for (const auto& promotion : m_oneOffPromos)
            if (EqualIgnoringCase(promotion->Name(), dates.identifier))
                promotion->OverrideDates(dates.startDate, dates.endDate);
}

void OneOffPromoHandler::Event_MenuEnteringPage(MenuEnums page) {
    if (page == MenuEnums::menu_main && FTUEManager::AllowNormalGameplay() && !skipGifts()) TryToShowOneOffPromo();
}

void OneOffPromoHandler::TryToShowOneOffPromo() {
    for (const auto& promotion : m_oneOffPromos)
        if (promotion->CanShow() && !promotion->IsRequested())
            ProcessManager::GetSystem<InterstitialManager>()->RequestLocalInterstitial(
                DialogOneOffPromoIdentifier, promotion->OfferCurrentStage(), MenuEnums::menu_main,
                interstitialPriority);
}
