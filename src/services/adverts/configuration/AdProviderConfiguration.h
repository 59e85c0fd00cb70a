#pragma once
#include "core/IValidatable.h"
#include "services/adverts/configuration/GameDataProvider.h"

namespace Quovell::Advertisement {

class PlatformAdProviderConfiguration : public IValidatable {
public:
    static constexpr int Android = 11, IOS = 8;

    virtual ~PlatformAdProviderConfiguration() = default;
    void Validate() override {}
    virtual AdProviderType GetAdProviderType() const = 0;
    virtual int PlatformType() const = 0;
    std::string LogPrefix() const;
};

class MediatedAdNetworkConfiguration {
public:
    virtual ~MediatedAdNetworkConfiguration() = default;
    virtual AdProviderType AdMediatorType() const = 0;
    MediatedAdNetworkType GetMediatedAdNetworkType() const { return m_mediatedAdNetworkType; }
    std::string LogPrefix() const;

protected:
    explicit MediatedAdNetworkConfiguration(MediatedAdNetworkType type) : m_mediatedAdNetworkType(type) {}

private:
    MediatedAdNetworkType m_mediatedAdNetworkType;
};

class PlatformAdMediatorConfiguration : public PlatformAdProviderConfiguration {
public:
    using Networks = std::span<const std::unique_ptr<MediatedAdNetworkConfiguration>>;

    virtual Networks MediatedAdNetworkConfigurations() const = 0;
    // Logs an error and returns null if the network has no configuration.
    const MediatedAdNetworkConfiguration* GetMediatedAdNetworkConfiguration(MediatedAdNetworkType type) const;
    bool DoesMediatedAdNetworkConfigurationExist(MediatedAdNetworkType type) const { return Find(type); }

private:
    const MediatedAdNetworkConfiguration* Find(MediatedAdNetworkType type) const;
};

// Configures one provider for all platforms.
class AdProviderConfiguration : public Asset {
public:
    virtual AdProviderType GetAdProviderType() const = 0;
    virtual std::vector<const PlatformAdProviderConfiguration*> PlatformAdProviderConfigurations() const = 0;
    // Logs an error and returns null if there is no configuration for the platform.
    const PlatformAdProviderConfiguration* GetPlatformAdProviderConfiguration(int platform) const;
    std::span<const Ref<GameData>> GetGameData() const { return m_gameData; }
    std::string LogPrefix() const;

private:
    std::vector<Ref<GameData>> m_gameData;

    DESCRIBE(AdProviderConfiguration, Asset, m_gameData)
};

// Configures an ad mediator: a provider that takes adverts from several networks. Subclasses must return
// PlatformAdMediatorConfiguration objects from PlatformAdProviderConfigurations(), or the mediator gets no networks.
class AdMediatorConfiguration : public AdProviderConfiguration {
    DESCRIBE(AdMediatorConfiguration, AdProviderConfiguration)
};

}
