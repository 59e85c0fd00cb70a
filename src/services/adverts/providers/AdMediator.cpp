/*
 * Creates the configured networks and wraps their life cycle around the mediator's own. Networks
 * prepare before the mediator initialises and finish their initialisation after it. On the way
 * down, the networks go first and the mediator last.
 */
#include "services/adverts/providers/AdMediator.h"

namespace Quovell::Advertisement {

AdMediator::AdMediator(const AdProviderContext& context, const FormatClasses& adFormatClassTypes,
                       const NetworkClasses& mediatedAdNetworkClassTypes, const Type& gameDataType)
    : AdProvider(context, adFormatClassTypes, gameDataType) {
    // The cast gives null both for a missing platform configuration and for one of another class;
    // the mediator then has no networks.
    const auto* platform = dynamic_cast<const PlatformAdMediatorConfiguration*>(m_setup.platformConfiguration);
    if (!platform) return;
    for (const auto& network : platform->MediatedAdNetworkConfigurations()) {
        const auto found = mediatedAdNetworkClassTypes.find(network->GetMediatedAdNetworkType());
        if (found != mediatedAdNetworkClassTypes.end())
            m_mediatedAdNetworks.push_back(found->second(m_setup, *network));
    }
}

Routine AdMediator::InternalInitialise(PreConfig preConfig) {
    for (const auto& network : m_mediatedAdNetworks) co_await network->PreAdMediatorInitialisation();
    co_await InternalAdMediatorInitialise(preConfig);
    for (const auto& network : m_mediatedAdNetworks) co_await network->Initialise();
}

void AdMediator::InternalDeinitialise() {
    for (const auto& network : m_mediatedAdNetworks) network->Deinitialise();
    InternalAdMediatorDeinitialise();
}

void AdMediator::InternalShutdown() {
    for (const auto& network : m_mediatedAdNetworks) network->Shutdown();
    // Destroys the networks before the mediator's own shutdown, so that hook must not use them.
    m_mediatedAdNetworks.clear();
    InternalAdMediatorShutdown();
}

}
