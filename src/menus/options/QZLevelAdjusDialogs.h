#pragma once
#include "shell/stacks/DialogRoot.h"

ENUMERATION(LevelAdjusType, None, Init, Low, Mid, Top)

// Confirms a level preset, which is its parameter: it wipes the save and the preferences, notes the choice and quits.
class QZLevelAdjusDialogs : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_dialog_level_adjus",
                                      QZLevelAdjusTypeTag = "QZLevelAdjusTypeTag";

    void ClockOkay(); // the OK button

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    void ClearAllData();
    static Routine ExitApp();

    LevelAdjusType m_LevelAdjusType = LevelAdjusType::None;

    DESCRIBE(QZLevelAdjusDialogs, DialogRoot, ClockOkay)
};
