/*
 * Passes m_Identifier to the shared OverlaySystem, which shows or hides that overlay.
 */
#include "ui/stacks/ShowHideOverlay.h"
#include "ui/stacks/OverlaySystem.h"

REGISTER_TYPE(ShowHideOverlay);

void ShowHideOverlay::Show() { OverlaySystem::Instance().ShowOverlay(m_Identifier); }
void ShowHideOverlay::Hide() { OverlaySystem::Instance().HideOverlay(m_Identifier); }
