#pragma once

#include "common/localisation/Strings.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

struct DialogDetailedErrorParameters {
    Strings ErrorMessageIdentifier = Strings::NONE;
    bool ShouldErrorCodeShow = false;
    int ErrorCode = 0;
};

// Tells the player what has gone wrong, with an error code for player support if there is one.
class Dialog_DetailedError : public DialogRoot {
protected:
    void BeforeShow(const std::any& parameters) override;

private:
    Ref<Text> m_errorMessage, m_errorCode;

    DESCRIBE(Dialog_DetailedError, DialogRoot, m_errorMessage, m_errorCode)
};
