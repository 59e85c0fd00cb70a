/*
 * Describes a simulated provider completely in code. StubAdConfiguration holds one platform
 * configuration each for Android and iOS, and each of these owns the configurations of its
 * networks. All of them return the Stub type, which ties them to the same mediator.
 */
#pragma once
#include "services/adverts/AdFormats.h"
#include "services/adverts/configuration/AdProviderConfiguration.h"

// Configuration classes for the StubAdMediator, which simulates an advert network.
namespace Quovell::Advertisement {

class StubPreConfig : public IPreConfig {
public:
    AdProviderType GetAdProviderType() const override { return AdProviderType::Stub; }
};

class StubMediatedAdNetworkConfiguration : public MediatedAdNetworkConfiguration {
public:
    explicit StubMediatedAdNetworkConfiguration(MediatedAdNetworkType type) : MediatedAdNetworkConfiguration(type) {}
    AdProviderType AdMediatorType() const override { return AdProviderType::Stub; }
};

class StubPlatformAdConfiguration : public PlatformAdMediatorConfiguration {
public:
    // Without a list, the platform gets every type in MediatedAdNetworkTypes.
    explicit StubPlatformAdConfiguration(int platform,
                                         std::span<const MediatedAdNetworkType> networks = MediatedAdNetworkTypes);
    AdProviderType GetAdProviderType() const override { return AdProviderType::Stub; }
    int PlatformType() const override { return m_platform; }
    Networks MediatedAdNetworkConfigurations() const override { return m_networks; }

private:
    int m_platform;
    // Owned here and filled only in the constructor, so the set of networks stays the same
    // afterwards.
    std::vector<std::unique_ptr<MediatedAdNetworkConfiguration>> m_networks;
};

class StubAdConfiguration : public AdMediatorConfiguration {
public:
    AdProviderType GetAdProviderType() const override { return AdProviderType::Stub; }
    // The pointers lead to members of this object: the caller must not delete them or use them
    // after the configuration is gone.
    std::vector<const PlatformAdProviderConfiguration*> PlatformAdProviderConfigurations() const override {
        return {&m_android, &m_ios};
    }

private:
    StubPlatformAdConfiguration m_android{PlatformAdProviderConfiguration::Android};
    StubPlatformAdConfiguration m_ios{PlatformAdProviderConfiguration::IOS};

    DESCRIBE(StubAdConfiguration, AdMediatorConfiguration)
};

}
