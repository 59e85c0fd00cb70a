#pragma once
#include "services/adverts/AdTypes.h"

namespace Quovell::Advertisement {

// An advert event with its listeners. If a listener throws, the error is logged, and the other listeners are still
// called.
template <class... Arguments> class AdEvent {
public:
    using Listener = Callback<void(Arguments...)>;

    void Add(Listener listener) { m_entries.push_back({listener}); }
    // The event calls the lambda until `owner` is destroyed.
    void Add(const Tracked& owner, std::function<void(Arguments...)> lambda) {
        m_entries.push_back({{Ref(owner), nullptr}, std::move(lambda)});
    }
    // If the listener was added several times, removes only the latest entry.
    void Remove(Listener listener) {
        for (std::size_t i = m_entries.size(); i-- > 0;)
            if (m_entries[i].listener == listener) return void(m_entries.erase(m_entries.begin() + i));
    }

private:
    friend class AdCallback;
    struct Entry {
        // The function that the event calls. If `lambda` is set, the event calls the lambda, and `listener` only tells
        // whether the lambda's owner still exists.
        Listener listener;
        std::function<void(Arguments...)> lambda = nullptr;
    };
    void Raise(Arguments... arguments);

    std::vector<Entry> m_entries;
};

// Publishes all advert events to the game. Every advert provider reports here. Owned by the QVAdvertisement.
//   adverts.GetAdCallback().OnReceivedReward.Add(Bind<&Shop::OnReward>(this));
class AdCallback {
public:
    using Text = std::string_view;
    template <class... More> using FormatEvent = AdEvent<AdProviderType, AdFormatType, More...>;
    template <class... More> using InterstitialEvent = FormatEvent<InterstitialType, More...>;

    FormatEvent<> OnShown, OnHidden, OnLoaded, OnClicked;
    AdEvent<const AdFormatProviderInfo&> OnLoadedWithInfo;
    FormatEvent<Text, Text> OnLoadFailed, OnError;   // error code, message
    FormatEvent<double, Text, Text> OnRevenue;       // revenue, its precision (a word such as "exact"), ad network
    AdEvent<Text, double, Text> OnImpressionSuccess; // network, revenue, currency
    AdEvent<AdProviderType, bool> OnReceivedReward;  // the bool is true if the player has watched the video

    // Raised for interstitials, in addition to the general events: OnShown is followed by OnInterstitialTypeShown.
    InterstitialEvent<> OnInterstitialTypeShown, OnInterstitialTypeHidden, OnInterstitialTypeLoaded,
        OnInterstitialTypeClicked;
    InterstitialEvent<Text, Text> OnInterstitialTypeLoadFailed, OnInterstitialTypeError;
    InterstitialEvent<double, Text, Text> OnInterstitialTypeRevenue;

    // Advert providers call the Fire functions to raise the events of this class.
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
