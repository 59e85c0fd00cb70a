#pragma once
#include "services/adverts/sdk/PublisherAdverts.h"

// Until the next start, no rewarded video begins, because the publisher believes that one is running.
inline void HoldBackVideos() {
    struct Publisher : QelboADRewardLogic {
        using QelboADRewardLogic::Begin;
    };
    (engine::Shared<QelboADRewardLogic>().*&Publisher::Begin)("", "", /*wantsCard=*/false);
}
