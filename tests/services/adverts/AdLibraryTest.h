#pragma once
#include "core/systems/ProcessManager.h"
#include "services/adverts/AdSettings.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/configuration/AdConfiguration.h"
#include "services/adverts/providers/AdProviderContext.h"
#include "services/adverts/stub/StubAdConfiguration.h"
#include "support/CoreTest.h"

namespace Quovell::Advertisement {

// Test fixture for the advert system with only the stub providers. Records what they report.
class AdLibraryTest : public CoreTest {
protected:
    using enum AdFormatType;
    using Support = AdConfiguration::AdFormatSupportByAdProvider;

    struct Settings : AdSettings {
        bool IsInterstitialEnabled(InterstitialType) const override { return allowed.contains(Interstitial); }
        bool InternalIsAdFormatEnabled(AdFormatType format) const override { return allowed.contains(format); }
        bool IsConsented() const override { return true; }
        bool HasVendorSpecificConsent(std::string_view) const override { return true; }
        void InternalShutdown() override {}

        void Allow(AdFormatType format, bool isAllowed) {
            isAllowed ? void(allowed.insert(format)) : void(allowed.erase(format));
            OnAdFormatEnableUpdated.Invoke(format);
        }
        std::set<AdFormatType> allowed{Interstitial, Banner, RewardedVideo};
    };

    template <class T> static void Fill(Asset& asset, std::string_view field, T value) {
        *static_cast<T*>(FindMember(asset, field).Field()) = std::move(value);
    }

    static AdConfiguration& Configuration(std::vector<Support> support) {
        AdConfiguration& configuration = Asset::Make<AdConfiguration>();
        Fill(configuration, "adFormatSupportByAdProvider", std::move(support));
        Fill(configuration, "adProviderConfigurations",
             std::vector<Ref<AdProviderConfiguration>>{Asset::Make<StubAdConfiguration>()});
        return configuration;
    }

    AdLibraryTest() {
        auto settings = std::make_unique<Settings>();
        m_settings = settings.get();
        ProcessManager::AdoptSystem(std::make_unique<QVAdvertisement>(
            std::move(settings), Configuration({{AdProviderType::Stub, {Interstitial, Banner, RewardedVideo}}})));
        AdCallback& hub = Adverts().GetAdCallback();
        Note(hub.OnShown, "shown"), Note(hub.OnHidden, "hidden"), Note(hub.OnLoaded, "loaded");
        Note(hub.OnClicked, "clicked"), Note(hub.OnLoadFailed, "failed"), Note(hub.OnError, "error");
        Note(hub.OnRevenue, "revenue");
        hub.OnReceivedReward.Add(m_owner, [this](auto, bool paid) { m_heard.push_back(paid ? "paid" : "unpaid"); });
    }

    template <class... More> void Note(AdEvent<AdProviderType, AdFormatType, More...>& event, std::string word) {
        event.Add(m_owner, [this, word](AdProviderType, AdFormatType format, More... more) {
            m_heard.push_back((fmt::format("{} {}", word, NameOf(format)) + ... + fmt::format(" {}", more)));
        });
    }
    static QVAdvertisement& Adverts() { return QVAdvertisement::Instance(); }
    void Initialise() {
        Adverts().Initialise();
        RunFrames(2);
    }
    std::vector<std::string> Heard() { return std::exchange(m_heard, {}); }
    std::vector<std::string> HeardIn(double seconds) {
        RunSeconds(seconds);
        return Heard();
    }
    // Makes the context of a provider that the test creates itself. Its reports go to the advert system.
    AdProviderContext Context(const AdConfiguration& configuration) {
        return {*m_settings, configuration, AdProviderType::Stub, 11, Adverts().GetAdCallback(), m_noGameData};
    }

    Settings* m_settings;
    const GameDataProvider m_noGameData{{}};
    Tracked m_owner;
    std::vector<std::string> m_heard;
};

}
