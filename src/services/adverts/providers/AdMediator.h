/*
 * Lets a concrete mediator supply a table of network classes and its own steps, while the base
 * class keeps control of when the networks are called.
 */
#pragma once
#include "services/adverts/providers/AdProvider.h"
#include "services/adverts/providers/MediatedAdNetwork.h"

namespace Quovell::Advertisement {

// An advert provider that takes adverts from several networks. Configured networks that the program doesn't support are
// ignored.
class AdMediator : public AdProvider {
public:
    using NetworkClass = std::unique_ptr<MediatedAdNetwork> (*)(const AdProviderSetup& mediator,
                                                                const MediatedAdNetworkConfiguration& configuration);
    using NetworkClasses = std::map<MediatedAdNetworkType, NetworkClass>;
    // Makes a table entry from a class: &Network<T> is a plain function pointer that fits
    // NetworkClass. T needs a constructor that takes the same two arguments.
    template <class T>
    static std::unique_ptr<MediatedAdNetwork> Network(const AdProviderSetup& mediator,
                                                      const MediatedAdNetworkConfiguration& configuration) {
        return std::make_unique<T>(mediator, configuration);
    }

protected:
    AdMediator(const AdProviderContext& context, const FormatClasses& adFormatClassTypes,
               const NetworkClasses& mediatedAdNetworkClassTypes, const Type& gameDataType = GameData::s_type);

    virtual Routine InternalAdMediatorInitialise(PreConfig preConfig) = 0;
    virtual void InternalAdMediatorDeinitialise() {}
    virtual void InternalAdMediatorShutdown() {}

private:
    // Final, so that a subclass can't skip the networks by accident; it implements the
    // InternalAdMediator functions instead.
    Routine InternalInitialise(PreConfig preConfig) final;
    void InternalDeinitialise() final;
    void InternalShutdown() final;

    // Filled only in the constructor and emptied at shutdown.
    std::vector<std::unique_ptr<MediatedAdNetwork>> m_mediatedAdNetworks;
};

}
