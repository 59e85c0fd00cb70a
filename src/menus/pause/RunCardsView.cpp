#include "menus/pause/RunCardsView.h"
#include "progress/characters/cards/CharacterCardSystem.h"

bool RunCardsView::Show(bool summaryAllowed, bool missionsAllowed) const {
    const CharacterCardSystem& cards = CharacterCardSystem::Instance();
    const bool summary = summaryAllowed && m_runSummaryRolvo && cards.HasCollectedCardsInRun();
    if (m_missionCardDisplay) m_missionCardDisplay->SetActive(!summary && missionsAllowed);
    if (m_runSummaryDisplay) m_runSummaryDisplay->SetActive(summary);
    if (summary) m_runSummaryRolvo->StartRunSummary(cards.AllRunCollectedCards());
    return summary;
}

void RunCardsView::Clear() const {
    if (m_runSummaryRolvo) m_runSummaryRolvo->ClearAdapter();
}
