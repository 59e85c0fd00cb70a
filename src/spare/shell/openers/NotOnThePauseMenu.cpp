/*
 * Shows m_Target on each enable unless the pause menu is open.
 */
#include "spare/shell/openers/NotOnThePauseMenu.h"
#include "common/AppModes.h"

REGISTER_TYPE(NotOnThePauseMenu);

void NotOnThePauseMenu::OnEnable() { m_Target->SetActive(AppModes::GetMode() != AppMode::PauseMenu); }
