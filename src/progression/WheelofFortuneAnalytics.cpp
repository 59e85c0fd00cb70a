#include "progression/WheelofFortuneAnalytics.h"
#include "app/LoadEvent.h"
#include "app/saves/ActiveProperties.h"

REGISTER_TYPE(WheelofFortuneAnalytics);

void WheelofFortuneAnalytics::OnStart() {
    LoadEvent::RegisterInterest(this, &WheelofFortuneAnalytics::Event_OnGameDataLoaded);
}
