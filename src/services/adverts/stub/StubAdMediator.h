#pragma once
#include "services/adverts/providers/AdMediator.h"

namespace Quovell::Advertisement {

class StubMediatedAdNetwork : public MediatedAdNetwork {
public:
    StubMediatedAdNetwork(const AdProviderSetup& mediator, const MediatedAdNetworkConfiguration& configuration)
        : MediatedAdNetwork(mediator, configuration) {}
};

// The provider that needs no network of its own: the publisher shows its adverts, and it makes up the reports of
// loading and revenue that a network would send.
class StubAdMediator : public AdMediator {
public:
    explicit StubAdMediator(const AdProviderContext& context);

protected:
    Routine InternalAdMediatorInitialise(PreConfig) override;
};

}
