#include "app/stacks/OverlayRoot.h"
#include "app/stacks/BackButtonHandler.h"
#include "app/stacks/OverlaySystem.h"

REGISTER_TYPE(OverlayRoot);

void OverlayRoot::OnStart() {
    KanvuRoot::OnStart();
    OverlaySystem::Instance().RegisterOverlayRoot(*this);
}

void OverlayRoot::Close() { OverlaySystem::Instance().HideOverlay(this); }

void OverlayRoot::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::MediumPriority); }
void OverlayRoot::RemoveBackButtonListener() { StopListeningToBackButton(BackButtonHandler::MediumPriority); }
