#include "services/adverts/AdCallback.h"

namespace Quovell::Advertisement {

template <class... Arguments> void AdEvent<Arguments...>::Raise(Arguments... arguments) {
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.listener; });
    for (const Entry& entry : PooledList<Entry>(m_entries.begin(), m_entries.end())) {
        try {
            if (!entry.lambda) entry.listener(arguments...);
            else if (entry.listener) entry.lambda(arguments...);
        } catch (...) {
            LogCaught("a listener to adverts");
        }
    }
}

void AdCallback::FireOnShown(AdProviderType provider, AdFormatType format) { OnShown.Raise(provider, format); }

void AdCallback::FireOnShown(AdProviderType provider, AdFormatType format, InterstitialType type) {
    FireOnShown(provider, format);
    OnInterstitialTypeShown.Raise(provider, format, type);
}

void AdCallback::FireOnHidden(AdProviderType provider, AdFormatType format) { OnHidden.Raise(provider, format); }

void AdCallback::FireOnHidden(AdProviderType provider, AdFormatType format, InterstitialType type) {
    FireOnHidden(provider, format);
    OnInterstitialTypeHidden.Raise(provider, format, type);
}

void AdCallback::FireOnLoaded(const AdFormatProviderInfo& info) {
    OnLoaded.Raise(info.provider, info.format);
    OnLoadedWithInfo.Raise(info);
    if (info.format == AdFormatType::Interstitial)
        OnInterstitialTypeLoaded.Raise(info.provider, info.format, info.interstitialType);
}

void AdCallback::FireOnLoadFailed(AdProviderType provider, AdFormatType format, Text code, Text message) {
    OnLoadFailed.Raise(provider, format, code, message);
}

void AdCallback::FireOnLoadFailed(AdProviderType provider, AdFormatType format, InterstitialType type, Text code,
                                  Text message) {
    FireOnLoadFailed(provider, format, code, message);
    OnInterstitialTypeLoadFailed.Raise(provider, format, type, code, message);
}

void AdCallback::FireOnClicked(AdProviderType provider, AdFormatType format) { OnClicked.Raise(provider, format); }

void AdCallback::FireOnClicked(AdProviderType provider, AdFormatType format, InterstitialType type) {
    FireOnClicked(provider, format);
    OnInterstitialTypeClicked.Raise(provider, format, type);
}

void AdCallback::FireOnError(AdProviderType provider, AdFormatType format, Text code, Text message) {
    OnError.Raise(provider, format, code, message);
}

void AdCallback::FireOnError(AdProviderType provider, AdFormatType format, InterstitialType type, Text code,
                             Text message) {
    FireOnError(provider, format, code, message);
    OnInterstitialTypeError.Raise(provider, format, type, code, message);
}

void AdCallback::FireOnReceivedReward(AdProviderType provider, bool isSuccess) {
    OnReceivedReward.Raise(provider, isSuccess);
}

void AdCallback::FireOnRevenue(AdProviderType provider, AdFormatType format, double revenue, Text precision,
                               Text network) {
    OnRevenue.Raise(provider, format, revenue, precision, network);
}

void AdCallback::FireOnRevenue(AdProviderType provider, AdFormatType format, InterstitialType type, double revenue,
                               Text precision, Text network) {
    FireOnRevenue(provider, format, revenue, precision, network);
    OnInterstitialTypeRevenue.Raise(provider, format, type, revenue, precision, network);
}

void AdCallback::FireOnImpressionSuccess(Text network, double revenue, Text currency) {
    OnImpressionSuccess.Raise(network, revenue, currency);
}

}
