/*
 * Gives every mediated network the same life cycle. The public methods only forward to virtual
 * hooks, so a derived network overrides just the steps it needs. Its setup, configuration and game
 * data are fixed in the constructor.
 */
#pragma once
#include "services/adverts/configuration/AdProviderConfiguration.h"
#include "services/adverts/providers/AdProviderContext.h"

namespace Quovell::Advertisement {

// A network from which an AdMediator takes adverts. Owned by the AdMediator.
class MediatedAdNetwork : public Tracked {
public:
    MediatedAdNetworkType GetMediatedAdNetworkType() const { return m_configuration.GetMediatedAdNetworkType(); }

    Routine PreAdMediatorInitialisation() { return InternalPreAdMediatorInitialisation(); }
    Routine Initialise() { return InternalInitialise(); }
    void Deinitialise() { InternalDeinitialise(); }
    void Shutdown() { InternalShutdown(); }

protected:
    MediatedAdNetwork(const AdProviderSetup& mediator, const MediatedAdNetworkConfiguration& configuration,
                      const Type& gameDataType = GameData::s_type)
        : m_mediator(mediator), m_configuration(configuration),
          m_gameData(mediator.gameData.GetGameData(gameDataType)) {}

    std::string LogPrefix() const { return m_configuration.LogPrefix(); }

    // The default hooks do nothing: co_return makes this an empty coroutine, which finishes
    // without waiting for anything.
    virtual Routine InternalPreAdMediatorInitialisation() { co_return; }
    virtual Routine InternalInitialise() { co_return; }
    virtual void InternalDeinitialise() {}
    virtual void InternalShutdown() {}

    // Both this and the configuration are held by reference, so they must outlive the network.
    const AdProviderSetup& m_mediator;
    const MediatedAdNetworkConfiguration& m_configuration;
    const Ref<GameData> m_gameData;
};

}
