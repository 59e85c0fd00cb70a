#include "app/stacks/ShowHideOverlay.h"
#include "app/stacks/OverlaySystem.h"

REGISTER_TYPE(ShowHideOverlay);

void ShowHideOverlay::Show() { OverlaySystem::Instance().ShowOverlay(m_Identifier); }
void ShowHideOverlay::Hide() { OverlaySystem::Instance().HideOverlay(m_Identifier); }
