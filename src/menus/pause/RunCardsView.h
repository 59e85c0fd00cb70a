#pragma once
#include "menus/characters/lists/RunSummaryRolvo.h"

// The part of a page that shows either the character cards found in this run, or the missions.
struct RunCardsView {
    // Shows the character cards and returns true. If the player has found none, or if `summaryAllowed` is false, shows
    // the missions instead (unless `missionsAllowed` is false) and returns false.
    bool Show(bool summaryAllowed, bool missionsAllowed) const;
    void Clear() const;

    // Each may be null.
    Ref<Object> m_missionCardDisplay, m_runSummaryDisplay;
    Ref<RunSummaryRolvo> m_runSummaryRolvo;

    DESCRIBE(RunCardsView, void, m_missionCardDisplay, m_runSummaryDisplay, m_runSummaryRolvo)
};
