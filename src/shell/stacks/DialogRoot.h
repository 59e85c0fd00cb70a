#pragma once
#include "shell/stacks/KanvuRoot.h"

class QVPop;

// A screen above all others, which the DialogStack queues by its identifier. It always consumes the back key.
class DialogRoot : public KanvuRoot {
public:
    void Close() override;
    // Reverses the first active pop effect, whose end is wired to close the dialog.
    bool OnBackButton() override;
    virtual bool CanShow() { return true; }
    void SetBack(bool allowed) { m_backAllowed = allowed; }
    void AddPop(Ref<QVPop> pop) { m_qvPopper.push_back(pop); }

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    // Authored
    std::vector<Ref<QVPop>> m_qvPopper;
    bool m_backAllowed = true;

    DESCRIBE(DialogRoot, KanvuRoot, m_qvPopper, m_backAllowed, SetBack)
};
