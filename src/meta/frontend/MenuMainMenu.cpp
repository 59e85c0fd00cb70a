#include "meta/frontend/MenuMainMenu.h"

#include "app/triggers/MenuTriggers.h"
#include "common/events/EventDispatch.h"
#include "common/ui/widgets/AnimatedCounter.h"
#include "meta/frontend/ZoneCarouselOverlay.h"
#include "meta/wallets/RingStorage.h"

REGISTER_TYPE(MenuMainMenu);

std::string MenuMainMenu::ZoneName() const {
    return TrackDatabaseAccessor::GetZoneName(ZoneCarouselOverlay::GetSelectedZone());
}

void MenuMainMenu::ShowComplete() {
    MenuRoot::ShowComplete();
    EventDispatch::GenerateEvent("MainMenuActive");
}

void MenuMainMenu::Trigger_Play() { MenuTriggers::Instance()->StartGame(); }

void MenuMainMenu::Trigger_NextZone() { ZoneCarouselOverlay::Step(1); }

void MenuMainMenu::Trigger_PreviousZone() { ZoneCarouselOverlay::Step(-1); }
