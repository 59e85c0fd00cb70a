#pragma once
#include "shell/stacks/DialogRoot.h"

// Welcomes a new player to the builder, and gives the player some gems when the dialog is closed by its button or the
// back key. Raises "ClosedWelcomeBuilderFTUE".
class Dialog_WelcomeBuilderFTUE : public DialogRoot {
public:
    static constexpr std::string_view storeEntryID = "FTUE Builder Reward Gems";

    void Action_OnConfirmClicked();
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any&) override { m_awarded = false; }

private:
    Ref<Object> m_gemSpawnTransform;

    bool m_awarded = false;

    DESCRIBE(Dialog_WelcomeBuilderFTUE, DialogRoot, m_gemSpawnTransform, Action_OnConfirmClicked)
};
