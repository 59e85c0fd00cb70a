#include "menus/liveevents/effects/EventEffectLoadingScreen.h"
#include "progress/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectLoadingScreen);

bool EventEffectLoadingScreen::IsActive(EventStatus status) const {
    return std::ranges::count(EffectNetworkData().validEventStages, status) > 0;
}

}
