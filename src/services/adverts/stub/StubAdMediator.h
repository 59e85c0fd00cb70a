#pragma once
#include "services/adverts/providers/AdMediator.h"

namespace Quovell::Advertisement {

class StubMediatedAdNetwork : public MediatedAdNetwork {
public:
    StubMediatedAdNetwork(const AdProviderSetup& mediator, const MediatedAdNetworkConfiguration& configuration)
        : MediatedAdNetwork(mediator, configuration) {}
};

// Simulates the reports of an advert network, such as "advert loaded" or "money earned". The adverts themselves are
// shown by the classes in PublisherAdverts.h.
class StubAdMediator : public AdMediator {
public:
    explicit StubAdMediator(const AdProviderContext& context);

protected:
    Routine InternalAdMediatorInitialise(PreConfig) override;
};

}
