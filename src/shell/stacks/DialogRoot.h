#pragma once
#include "common/RestrictedFeature.h"
#include "shell/stacks/KanvuRoot.h"

class QVPop;

// A dialog: a screen above all others. The DialogStack shows it by its identifier. Always consumes the back key.
class DialogRoot : public KanvuRoot {
public:
    void Close() override;
    // If going back is allowed, closes the dialog with its pop-out motion. In any case, no other listener gets the
    // press.
    bool OnBackButton() override;
    virtual bool CanShow(); // false if the player is too young for the dialog's m_ageGateFeature
    // `isRestricted` returns true if the player is too young for the feature.
    static void SetAgeCheck(Callback<bool(RestrictedFeature)> isRestricted);
    void SetBack(bool allowed) { m_backAllowed = allowed; }
    void AddPop(Ref<QVPop> pop) { m_qvPopper.push_back(pop); }

protected:
    void OnStart() override;
    void AddBackButtonListener() override;
    void RemoveBackButtonListener() override;

    RestrictedFeature m_ageGateFeature = RestrictedFeature::None;
    std::vector<Ref<QVPop>> m_qvPopper;
    bool m_backAllowed = true;

    DESCRIBE(DialogRoot, KanvuRoot, m_ageGateFeature, m_qvPopper, m_backAllowed, SetBack)
};
