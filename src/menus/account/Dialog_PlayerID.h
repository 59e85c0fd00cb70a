#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Shows the id by which player support knows this device, and copies it to the clipboard.
class Dialog_PlayerID : public DialogRoot {
public:
    void Trigger_Copy();

protected:
    void BeforeShow(const std::any& parameters) override;

private:
    Ref<Text> m_playerID;

    DESCRIBE(Dialog_PlayerID, DialogRoot, m_playerID, Trigger_Copy)
};
