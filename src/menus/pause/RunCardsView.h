#pragma once
#include "menus/characters/lists/RunSummaryRolvo.h"

// The part of a page that shows either the character cards found in this run, or the missions.
struct RunCardsView {
    // Returns true if it shows the character cards. If none were found, or `summaryAllowed` is false, it shows the
    // missions instead, if they are allowed.
    bool Show(bool summaryAllowed, bool missionsAllowed) const;
    void Clear() const;

    // Each may be null.
    Ref<Object> m_missionCardDisplay, m_runSummaryDisplay;
    Ref<RunSummaryRolvo> m_runSummaryRolvo;

    DESCRIBE(RunCardsView, void, m_missionCardDisplay, m_runSummaryDisplay, m_runSummaryRolvo)
};
