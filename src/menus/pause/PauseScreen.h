#pragma once
#include "menus/pause/RunCardsView.h"
#include "shell/stacks/MenuRoot.h"

// The page of a paused run. It resumes through the count-down, also on the back key, or gives the run up.
class PauseScreen : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_Quit();

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override { m_cards.Clear(); }

private:
    static void Quit();

    RunCardsView m_cards; // authored

    DESCRIBE(PauseScreen, MenuRoot, m_cards, Action_Quit)
};
