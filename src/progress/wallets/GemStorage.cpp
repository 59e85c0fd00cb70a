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
    m_totalCount = TruncateToInt(double(m_totalCount) + amount);
    PropertyStore::SaveDelayed();
    EventDispatch::GenerateEvent("GemsUpdated");
    if (sendAnalytics)
        GameAnalyticsCollector::ResourceChanged(ResourceName::Gems, "Currency", reason, storeID, m_totalCount, amount);
}

void GemStorage::SpendGems(int price, std::string_view reason, std::string_view storeID, SpendCallback callback) {
    if (price <= 0) {
        QVOutput::LogError("GemStorage - You should not spend {} gems!", price);
        if (callback) callback(price == 0);
        return;
    }
    // What the wallet lacks is bought in the dialog and never passes through it.
    m_pending = {std::min(price, m_totalCount), std::string(reason), std::string(storeID), std::move(callback)};
    if (m_pending.price == price) return ConversionEnded(true);

    if (DialogStack::NotNull())
        DialogStack::ShowDialog(
            ConversionDialog,
            ConversionOffer{price - m_totalCount, Bind<&GemStorage::ConversionEnded>(this), std::string(reason)});
}

void GemStorage::ConversionEnded(bool success) {
    // Taken out first, for the callback may begin the next spend.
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
