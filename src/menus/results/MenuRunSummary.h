#pragma once
#include "menus/pause/RunCardsView.h"
#include "shell/stacks/MenuRoot.h"

// Shows the character cards found in a run. Opens directly after the run, unless the tuning data disables this page or
// the player found no cards.
class MenuRunSummary : public MenuRoot {
public:
    bool OnBackButton() override;

    void Action_StartRunSummary() { m_cards.Show(/*summaryAllowed=*/true, /*missionsAllowed=*/false); }
    void Action_NextPage();

protected:
    void AfterShow(const std::any&) override { m_cards.Show(/*summaryAllowed=*/false, /*missionsAllowed=*/false); }
    void AfterHide() override { m_cards.Clear(); }

private:
    Routine MoveOn();

    RunCardsView m_cards;
    Ref<Running> m_movingOn;

    DESCRIBE(MenuRunSummary, MenuRoot, m_cards, Action_StartRunSummary, Action_NextPage)
};
