#include "menus/builder/BuilderEntrance.h"
#include "common/events/EventDispatch.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/zones/SelectedZone.h"
#include "run/track/generation/TrackGenerator.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(BuilderEntrance);

namespace {

constexpr double settleSeconds = 0.3; // time for the camera to come to rest, before the transition curtain opens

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
    ZoneCarouselOverlay::SetSelectedZone(SelectedZone::CurrentBuilderZone());
    co_await Until(&BuilderSceneSpawner::IsReady);
    co_await MenuStack::WaitForTransitionEnd();
    if (RevealHasCome()) co_return;
    MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
    co_await Seconds(settleSeconds);
    if (RevealHasCome()) co_return;

    ZoneTransitionOverlay::TransitionOut();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
}
