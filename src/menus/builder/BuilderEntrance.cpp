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

constexpr double settleSeconds = 0.3; // for the builder's camera, behind the curtain

bool CanBuildForAnEvent(TrackZone zone) {
    const ProgressionData* data = ProgressionManager::GetAvailableProgressionDataByZone(zone);
    return data && data->IsEventZone() && SiteProgress::GetBuildablePinCountForZone(zone, /*affordableOnly=*/true) > 0;
}

// The site of a live event closes soon, so it comes before the site that the player saw last. If nothing can be built
// there either, the first site where something can: the badge on the button counts all sites.
TrackZone SiteToOpen() {
    if (CanBuildForAnEvent(SelectedZone::ID())) return SelectedZone::ID();
    const auto hasPins = [](TrackZone zone) {
        return SiteProgress::GetBuildablePinCountForZone(zone, /*affordableOnly=*/false) > 0;
    };
    const TrackZone last = SelectedZone::CurrentBuilderZone();
    for (int place = 0; !hasPins(last) && place < ProgressionManager::GetAvailableZonesCount(); ++place)
        if (const TrackZone zone = ProgressionManager::GetAvailableZoneByIndex(place); hasPins(zone)) return zone;
    return last;
}

// A level-up may have led to the reveal of a zone meanwhile, and the curtain is then that page's.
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

    // Also if it is the selected one, so that every site is seen without the track.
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
