#include "menus/builder/BuilderEntrance.h"
#include "common/events/EventDispatch.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/zones/SelectedZone.h"
#include "progress/zones/SiteProgress.h"
#include "run/track/generation/TrackGenerator.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(BuilderEntrance);

namespace {

constexpr double settleSeconds = 0.3; // time for the camera to come to rest, before the transition curtain opens

bool CanBuildForAnEvent(TrackZone zone) {
    const ProgressionData* data = ProgressionManager::GetAvailableProgressionDataByZone(zone);
    return data && data->IsEventZone() && SiteProgress::GetBuildablePinCountForZone(zone, /*affordableOnly=*/true) > 0;
}

// Returns the zone with which the builder page opens: usually the same zone as the last time.
TrackZone SiteToOpen() {
    if (CanBuildForAnEvent(SelectedZone::ID())) return SelectedZone::ID();
    const auto hasPins = [](TrackZone zone) {
        return SiteProgress::GetBuildablePinCountForZone(zone, /*affordableOnly=*/false) > 0;
    };
    const TrackZone last = SelectedZone::CurrentBuilderZone();
    // A pin is something that the player can build. If the zone `last` has no pins, choose the first zone with pins.
    for (int place = 0; !hasPins(last) && place < ProgressionManager::GetAvailableZonesCount(); ++place)
        if (const TrackZone zone = ProgressionManager::GetAvailableZoneByIndex(place); hasPins(zone)) return zone;
    return last;
}

// True if a level-up has opened the page that reveals a new zone. That page then controls the transition curtain.
bool RevealHasCome() { return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_reveal_zone; }

}

void BuilderEntrance::ShowBuilder() {
    if (ZoneTransitionOverlay::IsActive()) return;
    EventDispatch::GenerateEvent("BuilderMenuOpened");
    StartRoutine(OpenBuilder());
}

Routine BuilderEntrance::OpenBuilder() {
    const ScreenBlockController::Block block;
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();

    // The builder page shows no track, so stop generating the track.
    if (TrackGenerator::GenerationState() != TrackGenerator::TrackGenerationState::None)
        TrackGenerator::Instance()->AbortGeneration();
    ZoneCarouselOverlay::SetSelectedZone(SiteToOpen());
    co_await Until(&BuilderSceneSpawner::IsReady);
    co_await MenuStack::WaitForTransitionEnd();
    if (RevealHasCome()) co_return;
    MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
    co_await Seconds(settleSeconds);
    if (RevealHasCome()) co_return;

    ZoneTransitionOverlay::TransitionOut();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
}
