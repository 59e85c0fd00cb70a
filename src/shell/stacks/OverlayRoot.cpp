#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(OverlayRoot);

void OverlayRoot::OnStart() {
    KanvuRoot::OnStart();
    OverlaySystem::Instance().RegisterOverlayRoot(*this);
}

void OverlayRoot::Close() { OverlaySystem::Instance().HideOverlay(this); }

void OverlayRoot::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::MediumPriority); }
void OverlayRoot::RemoveBackButtonListener() { StopListeningToBackButton(BackButtonHandler::MediumPriority); }
