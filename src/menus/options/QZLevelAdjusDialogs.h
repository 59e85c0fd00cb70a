#pragma once
#include "shell/stacks/DialogRoot.h"

ENUMERATION(LevelAdjusType, None, Init, Low, Mid, Top)

// A dialog for testers. The OK button deletes the player's progress and the preferences, and quits the game. The
// dialog's parameter, a LevelAdjusType, is stored but has no effect.
class QZLevelAdjusDialogs : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_dialog_level_adjus",
                                      QZLevelAdjusTypeTag = "QZLevelAdjusTypeTag";

    void ClockOkay(); // called by the OK button; "Clock" is a misspelt "Click"

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    void ClearAllData();
    static Routine ExitApp();

    LevelAdjusType m_LevelAdjusType = LevelAdjusType::None;

    DESCRIBE(QZLevelAdjusDialogs, DialogRoot, ClockOkay)
};
