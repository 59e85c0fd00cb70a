#include "progress/wallets/GemStorage.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(GemStorage);

void GemStorage::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    LoadEvent::RegisterInterest(this, &GemStorage::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &GemStorage::Event_OnGameDataSaveRequest);
}

void GemStorage::AwardGems(int amount, std::string_view reason, std::string_view storeID, bool sendAnalytics) {
    if (amount < 1) {
        QVOutput::LogError("GemStorage - You cannot award a negative or zero amount of gems!");
        return;
    }
    int& total = Instance()->m_totalCount;
    total = TruncateToInt(double(total) + amount);
    PropertyStore::SaveDelayed();
    EventDispatch::GenerateEvent("GemsUpdated");
    if (sendAnalytics)
        GameAnalyticsCollector::ResourceChanged(ResourceName::Gems, "Currency", reason, storeID, total, amount);
}

void GemStorage::SpendGems(int price, std::string_view reason, std::string_view storeID, SpendCallback callback) {
    if (price <= 0) {
        QVOutput::LogError("GemStorage - You should not spend {} gems!", price);
        if (callback) callback(price == 0);
        return;
    }
    GemStorage& wallet = *Instance();
    const int missing = std::max(price - wallet.m_totalCount, 0);
    // The wallet pays only the gems that it has. The missing gems are bought in the ConversionDialog and spent at once.
    wallet.m_pending = {price - missing, std::string(reason), std::string(storeID), std::move(callback)};
    if (missing == 0) return wallet.ConversionEnded(true);

    if (DialogStack::NotNull())
        DialogStack::ShowDialog(ConversionDialog, ConversionOffer{missing, Bind<&GemStorage::ConversionEnded>(&wallet),
                                                                  std::string(reason)});
}

void GemStorage::ConversionEnded(bool success) {
    // Clear m_pending first, because the callback may start the next payment.
    const Spend spend = std::exchange(m_pending, {});
    if (success) {
        m_totalCount -= spend.price;
        PropertyStore::SaveDelayed();
        if (spend.price > 0)
            GameAnalyticsCollector::ResourceChanged(ResourceName::Gems, "Currency", spend.reason, spend.storeID,
                                                    m_totalCount, -spend.price);
    }
    if (spend.callback) spend.callback(success);
    EventDispatch::GenerateEvent("GemsUpdated");
}

void GemStorage::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_totalCount = std::max(properties.GetIntWithDefault(GemTotalProperty, InitialGems), 0);
}

void GemStorage::Event_OnGameDataSaveRequest() { PropertyStore::Store(GemTotalProperty, m_totalCount); }
