/*
 * Assembles the simulated mediator from stub formats and networks. The constructor hands the base
 * class the tables from which formats and networks are created.
 */
#include "services/adverts/stub/StubAdMediator.h"
#include "services/adverts/stub/StubFormatProviders.h"

namespace Quovell::Advertisement {

namespace {

// Every network type gets the same stub class, so none lacks an entry.
AdMediator::NetworkClasses StubNetworks() {
    AdMediator::NetworkClasses classes;
    for (const MediatedAdNetworkType type : MediatedAdNetworkTypes)
        classes[type] = &AdMediator::Network<StubMediatedAdNetwork>;
    return classes;
}

}

StubAdMediator::StubAdMediator(const AdProviderContext& context)
    : AdMediator(context,
                 {{AdFormatType::Banner, &Format<StubBannerProvider>},
                  {AdFormatType::Interstitial, &Format<StubInterstitialProvider>},
                  {AdFormatType::RewardedVideo, &Format<StubRewardedVideoProvider>}},
                 StubNetworks()) {}

Routine StubAdMediator::InternalAdMediatorInitialise(PreConfig) {
    // Initialisation finishes a frame later, so callers must wait for it.
    co_await NextFrame();
    InitialisationFinished();
}

}
