#pragma once
#include "menus/characters/lists/RunSummaryRolvo.h"

// The part of a page that shows either the character cards found in this run, or the missions.
struct RunCardsView {
    // Shows the character cards found in this run, if there are any and `summaryAllowed` is true, and returns true.
    // Otherwise shows the missions, if allowed, and returns false.
    bool Show(bool summaryAllowed, bool missionsAllowed) const;
    void Clear() const;

    // Set in the content files. Each may be null.
    Ref<Object> m_missionCardDisplay, m_runSummaryDisplay;
    Ref<RunSummaryRolvo> m_runSummaryRolvo;

    DESCRIBE(RunCardsView, void, m_missionCardDisplay, m_runSummaryDisplay, m_runSummaryRolvo)
};
