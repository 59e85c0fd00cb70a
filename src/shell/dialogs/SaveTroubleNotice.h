#pragma once
#include "common/saves/SaveFile.h"

// Tells the player in the main menu that progress was lost or cannot be saved, each once for a start of the program.
// Lives in the first scene.
class SaveTroubleNotice : public Component {
protected:
    void OnCreate() override;

private:
    void OnTrouble(SaveTrouble trouble);
    Routine Tell(SaveTrouble trouble);

    std::set<SaveTrouble> m_told;
    bool m_isRestored = false; // from the cloud save

    DESCRIBE(SaveTroubleNotice, Component)
};
