#pragma once
#include "shell/stacks/KanvuRoot.h"

class QVPop;

// A dialog: a screen above all others. The DialogStack shows it by its identifier. Always consumes the back key.
class DialogRoot : public KanvuRoot {
public:
    void Close() override;
    // If going back is allowed, closes the dialog with its pop-out motion. In any case, no other listener gets the
    // press.
    bool OnBackButton() override;
    virtual bool CanShow() { return true; }
    void SetBack(bool allowed) { m_backAllowed = allowed; }
    void AddPop(Ref<QVPop> pop) { m_qvPopper.push_back(pop); }

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    // Set in the content files
    std::vector<Ref<QVPop>> m_qvPopper;
    bool m_backAllowed = true;

    DESCRIBE(DialogRoot, KanvuRoot, m_qvPopper, m_backAllowed, SetBack)
};
