#pragma once
#include "menus/pause/RunCardsView.h"
#include "shell/stacks/MenuRoot.h"

// The page of a paused run. The player can quit the run, or resume it after a countdown. The back key resumes the run.
class PauseScreen : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_Quit();

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override { m_cards.Clear(); }

private:
    RunCardsView m_cards;

    DESCRIBE(PauseScreen, MenuRoot, m_cards, Action_Quit)
};
