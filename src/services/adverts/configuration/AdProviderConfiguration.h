#pragma once
#include "core/IValidatable.h"
#include "services/adverts/configuration/GameDataProvider.h"

namespace Quovell::Advertisement {

// How a provider is set up on one platform.
class PlatformAdProviderConfiguration : public IValidatable {
public:
    static constexpr int Android = 11, IOS = 8;

    virtual ~PlatformAdProviderConfiguration() = default;
    void Validate() override {}
    virtual AdProviderType GetAdProviderType() const = 0;
    virtual int PlatformType() const = 0;
    std::string LogPrefix() const;
};

// How one of a mediator's networks is set up.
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
    // That there is none is logged.
    const MediatedAdNetworkConfiguration* GetMediatedAdNetworkConfiguration(MediatedAdNetworkType type) const;
    bool DoesMediatedAdNetworkConfigurationExist(MediatedAdNetworkType type) const { return Find(type); }

private:
    const MediatedAdNetworkConfiguration* Find(MediatedAdNetworkType type) const;
};

// The asset that sets up one provider, for all platforms.
class AdProviderConfiguration : public Asset {
public:
    virtual AdProviderType GetAdProviderType() const = 0;
    virtual std::vector<const PlatformAdProviderConfiguration*> PlatformAdProviderConfigurations() const = 0;
    // That there is none is logged.
    const PlatformAdProviderConfiguration* GetPlatformAdProviderConfiguration(int platform) const;
    std::span<const Ref<GameData>> GetGameData() const { return m_gameData; }
    std::string LogPrefix() const;

private:
    std::vector<Ref<GameData>> m_gameData;

    DESCRIBE(AdProviderConfiguration, Asset, m_gameData)
};

// Its platforms' configurations are those of a mediator.
class AdMediatorConfiguration : public AdProviderConfiguration {
    DESCRIBE(AdMediatorConfiguration, AdProviderConfiguration)
};

}
