#include "meta/progression/WheelofFortuneAnalytics.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"

REGISTER_TYPE(WheelofFortuneAnalytics);

void WheelofFortuneAnalytics::OnStart() {
    LoadEvent::RegisterInterest(this, &WheelofFortuneAnalytics::Event_OnGameDataLoaded);
}
