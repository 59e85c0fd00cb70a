#include "shell/openers/NotOnThePauseMenu.h"
#include "app/modes/GameState.h"

REGISTER_TYPE(NotOnThePauseMenu);

void NotOnThePauseMenu::OnEnable() { m_Target->SetActive(GameState::GetMode() != GameState::Mode::PauseMenu); }
