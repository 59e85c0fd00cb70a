#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include "ui/stacks/MenuEnums.h"

class DialogTriggerController;

// Opens the dialogs that come by themselves: when the player arrives on a page, the most important few of those that
// are due there. Lives in the interface scene, before every controller.
class DialogTriggerManager : public MonoSingleton<DialogTriggerManager> {
public:
    ENUMERATION(ManagerState, Idle, HandlingPageChange, DialogRequestEvent)

    struct DialogsPerMenuPage {
        MenuEnums pageEnum = MenuEnums::none;
        int maxDialogs = 0;

        DESCRIBE(DialogsPerMenuPage, void, pageEnum, maxDialogs)
    };

    ManagerState State() const { return m_state; }
    int MaxDialogsForMenuPage(MenuEnums page) const;
    Ref<DialogTriggerController> GetDialogTriggerControllerFromId(std::string_view id) const;

    // Of two with one id the first stays, and the second is an error.
    void DialogRegisterForPages(DialogTriggerController& controller);

    // Opens those of a list with commas that may show, whatever the page. False if there is none.
    bool RequestDialog(int maxDialogs, std::string_view dialogIds, bool overridePriority,
                       bool ignoreTriggerConstraints);
    // Asks nothing and nobody.
    void FireHighPriorityDialog(std::string_view dialogId);

protected:
    void OnCreate() override;

private:
    using Controllers = std::vector<Ref<DialogTriggerController>>;

    Routine HandlePageChange(MenuEnums page);
    Routine WaitForDialogToClose();
    void Interrupt();

    void Event_MenuEnteringPage(MenuEnums page);
    void Event_MenuLeavingPage(MenuEnums) { Interrupt(); }

    // Authored
    int m_defaultDialogsPerPage = 2;
    std::vector<DialogsPerMenuPage> m_dialogsPerPage;

    Controllers m_dialogsList; // in the order of registration
    ManagerState m_state = ManagerState::Idle;

    DESCRIBE(DialogTriggerManager, MonoSingleton<DialogTriggerManager>, m_defaultDialogsPerPage, m_dialogsPerPage,
             FireHighPriorityDialog)
};
