#pragma once
#include "menus/characters/lists/RunSummaryRolvo.h"

// The part of a page that shows either the character cards that the run has brought, or the missions.
struct RunCardsView {
    // True if it shows the run's cards: they are allowed, and there are some.
    bool Show(bool summaryAllowed, bool missionsAllowed) const;
    void Clear() const;

    // Authored; each may be none
    Ref<Object> m_missionCardDisplay, m_runSummaryDisplay;
    Ref<RunSummaryRolvo> m_runSummaryRolvo;

    DESCRIBE(RunCardsView, void, m_missionCardDisplay, m_runSummaryDisplay, m_runSummaryRolvo)
};
