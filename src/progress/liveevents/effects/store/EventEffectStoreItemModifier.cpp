#include "progress/liveevents/effects/store/EventEffectStoreItemModifier.h"
#include "core/logging/QVOutput.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/store/StoreContent.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStoreItemModifier);

namespace {

template <class Names> Names Parse(const std::optional<std::string>& name, std::string_view what) {
    if (!name || name->empty()) return Names::None;
    const std::optional<Names> value = ParseEnumeration<Names>(*name, Enumeration::Match::IgnoringCase);
    if (!value) QVOutput::LogError("{} {} not supported.", what, *name);
    return value.value_or(Names::None);
}

}

std::string EventEffectStoreItemModifier::StoreID() const {
    return StoreContent::FormatIdentifier(EffectNetworkData().storeId.value_or(""));
}

std::vector<EventEffectStoreItemModifier::CurrencyRewardModifier>
EventEffectStoreItemModifier::CurrencyRewardModifiers() const {
    std::vector<CurrencyRewardModifier> rewards;
    for (const auto* reward : PresentIn(EffectNetworkData().currencyRewardModifiers))
        rewards.push_back({Parse<StoreGroup>(reward->currencyType, "CurrencyType"), reward->amount});
    return rewards;
}

PowerUpType EventEffectStoreItemModifier::GetPowerUpRewardType() const {
    const auto& reward = EffectNetworkData().powerUpRewardModifier;
    return reward ? Parse<PowerUpType>(reward->powerUpType, "PowerUpType") : PowerUpType::None;
}

int EventEffectStoreItemModifier::GetPowerUpRewardAmount() const {
    const auto& reward = EffectNetworkData().powerUpRewardModifier;
    return reward ? reward->amount : -1;
}

PaymentMethod EventEffectStoreItemModifier::GetPaymentMethod() const {
    const auto& payment = EffectNetworkData().payment;
    return payment ? Parse<PaymentMethod>(payment->method, "Payment method") : PaymentMethod::None;
}

std::span<const int> EventEffectStoreItemModifier::GetPaymentStoreCosts() const {
    const auto& payment = EffectNetworkData().payment;
    if (!payment) return {};
    return payment->costs;
}

std::span<const std::string> EventEffectStoreItemModifier::CharacterCostIDModifiers() const {
    const auto& payment = EffectNetworkData().payment;
    if (!payment || !payment->costCharacterCards) return {};
    return *payment->costCharacterCards;
}

float EventEffectStoreItemModifier::GetAnalyticsPrice() const {
    const auto& analytics = EffectNetworkData().analytics;
    return analytics ? analytics->androidPriceUSD : -1;
}

std::string EventEffectStoreItemModifier::GetBackendID() const {
    const auto& ids = EffectNetworkData().backendId;
    return ids ? ids->android.value_or("") : "";
}

}
