#pragma once
#include "common/saves/SaveFile.h"

// Tells the player in the main menu that progress was lost or can't be saved. Shows each notice only once per start of
// the program. Lives in the first scene.
class SaveTroubleNotice : public Component {
protected:
    void OnCreate() override;

private:
    void OnTrouble(SaveTrouble trouble);
    Routine Tell(SaveTrouble trouble);

    std::set<SaveTrouble> m_told;
    bool m_isRestored = false; // true if the cloud save has replaced the lost save

    DESCRIBE(SaveTroubleNotice, Component)
};
