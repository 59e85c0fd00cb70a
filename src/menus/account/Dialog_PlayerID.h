#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Shows the id by which the player's support knows this device, and copies it.
class Dialog_PlayerID : public DialogRoot {
public:
    void Trigger_Copy();

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    Ref<Text> m_playerID; // authored

    DESCRIBE(Dialog_PlayerID, DialogRoot, m_playerID, Trigger_Copy)
};
