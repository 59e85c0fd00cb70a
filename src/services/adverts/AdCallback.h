#pragma once
#include "services/adverts/AdTypes.h"

namespace Quovell::Advertisement {

// One event of the hub. A raise calls those who were listening when it began. The error of one is logged and the rest
// still hear, for a video that somebody never sees end would hold the game for good.
template <class... Arguments> class AdEvent {
public:
    using Listener = Callback<void(Arguments...)>;

    void Add(Listener listener) { m_entries.push_back({listener}); }
    // The lambda is called as long as its owner lives.
    void Add(const Tracked& owner, std::function<void(Arguments...)> lambda) {
        m_entries.push_back({{Ref(owner), nullptr}, std::move(lambda)});
    }
    // Its last entry.
    void Remove(Listener listener) {
        for (std::size_t i = m_entries.size(); i-- > 0;)
            if (m_entries[i].listener == listener) return void(m_entries.erase(m_entries.begin() + i));
    }

private:
    friend class AdCallback;
    struct Entry {
        Listener listener; // beside a lambda it only tells whether the owner lives
        std::function<void(Arguments...)> lambda = nullptr;
    };
    void Raise(Arguments... arguments);

    std::vector<Entry> m_entries;
};

// The one place where the game hears of adverts, and to which all providers report. The QVAdvertisement owns it.
//   adverts.GetAdCallback().OnReceivedReward.Add(Bind<&Shop::OnReward>(this));
class AdCallback {
public:
    using Text = std::string_view;
    template <class... More> using FormatEvent = AdEvent<AdProviderType, AdFormatType, More...>;
    template <class... More> using InterstitialEvent = FormatEvent<InterstitialType, More...>;

    FormatEvent<> OnShown, OnHidden, OnLoaded, OnClicked;
    AdEvent<const AdFormatProviderInfo&> OnLoadedWithInfo;
    FormatEvent<Text, Text> OnLoadFailed, OnError;   // code, message
    FormatEvent<double, Text, Text> OnRevenue;       // revenue, precision, network
    AdEvent<Text, double, Text> OnImpressionSuccess; // network, revenue, currency
    AdEvent<AdProviderType, bool> OnReceivedReward;  // whether the video was watched

    // Each follows its general event.
    InterstitialEvent<> OnInterstitialTypeShown, OnInterstitialTypeHidden, OnInterstitialTypeLoaded,
        OnInterstitialTypeClicked;
    InterstitialEvent<Text, Text> OnInterstitialTypeLoadFailed, OnInterstitialTypeError;
    InterstitialEvent<double, Text, Text> OnInterstitialTypeRevenue;

    // For providers
    void FireOnShown(AdProviderType provider, AdFormatType format);
    void FireOnShown(AdProviderType provider, AdFormatType format, InterstitialType type);
    void FireOnHidden(AdProviderType provider, AdFormatType format);
    void FireOnHidden(AdProviderType provider, AdFormatType format, InterstitialType type);
    void FireOnLoaded(const AdFormatProviderInfo& info);
    void FireOnLoadFailed(AdProviderType provider, AdFormatType format, Text code, Text message);
    void FireOnLoadFailed(AdProviderType provider, AdFormatType format, InterstitialType type, Text code, Text message);
    void FireOnClicked(AdProviderType provider, AdFormatType format);
    void FireOnClicked(AdProviderType provider, AdFormatType format, InterstitialType type);
    void FireOnError(AdProviderType provider, AdFormatType format, Text code, Text message);
    void FireOnError(AdProviderType provider, AdFormatType format, InterstitialType type, Text code, Text message);
    void FireOnReceivedReward(AdProviderType provider, bool isSuccess);
    void FireOnRevenue(AdProviderType provider, AdFormatType format, double revenue, Text precision, Text network);
    void FireOnRevenue(AdProviderType provider, AdFormatType format, InterstitialType type, double revenue,
                       Text precision, Text network);
    void FireOnImpressionSuccess(Text network, double revenue, Text currency);
};

}

using Quovell::Advertisement::AdCallback;
