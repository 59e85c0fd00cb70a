#pragma once

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include "shell/stacks/MenuEnums.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

class DialogTriggerController;

// Opens dialogs when the player arrives on a page. If too many dialogs are due, opens those with the highest priority.
// Must exist before any DialogTriggerController starts, because the controllers register here.
class DialogTriggerManager : public MonoSingleton<DialogTriggerManager> {
public:
    ENUMERATION(ManagerState, Idle, HandlingPageChange, DialogRequestEvent, NoInterruptions)

    struct DialogsPerMenuPage {
        MenuEnums pageEnum = MenuEnums::none;
        int maxDialogs = 0;

        DESCRIBE(DialogsPerMenuPage, void, pageEnum, maxDialogs)
    };

    ManagerState State() const { return m_state; }
    int MaxDialogsForMenuPage(MenuEnums page) const;
    Ref<DialogTriggerController> GetDialogTriggerControllerFromId(std::string_view id) const;

    // If two controllers have the same id, keeps the first one and logs an error.
    void DialogRegisterForPages(DialogTriggerController& controller);

    // Opens dialogs from a comma-separated list of ids, on any menu page. Returns false if no dialog can be shown.
    bool RequestDialog(int maxDialogs, std::string_view dialogIds, bool overridePriority,
                       bool ignoreTriggerConstraints);
    // Opens the dialog without checking page, priority or constraints.
    void FireHighPriorityDialog(std::string_view dialogId);

    // Adds a dialog to those that may open on `page`. Has no effect unless the player is just entering that page.
    void DialogRegisterOption(std::string_view dialogId, MenuEnums page, int priority, bool wantsToShow);
    // Waits a few frames for calls of DialogRegisterOption(), which propose dialogs. Then opens the proposed dialogs
    // with the highest priority.
    Routine WaitForDialogsToRegisterTheirOptions();

protected:
    void OnCreate() override;

private:
    struct Candidate {
        Ref<DialogTriggerController> controller;
        int priority = 0;
    };

    static void SortByPriority(std::vector<Candidate>& candidates);
    // Opens at most `limit` dialogs. Returns false if none opens.
    static bool ShowFirst(std::span<const Candidate> candidates, int limit);

    Routine HandlePageChange(MenuEnums page);
    void GatherCandidates();
    void TriggerDialogWithHighestPriority();
    void ForgetPage();
    Routine WaitForDialogToClose();
    void Interrupt();

    void Event_MenuEnteringPage(MenuEnums page);
    void Event_MenuLeavingPage(MenuEnums) { Interrupt(); }

    int m_defaultDialogsPerPage = 2;
    std::vector<DialogsPerMenuPage> m_dialogsPerPage;

    std::vector<Ref<DialogTriggerController>> m_dialogsList; // in the order of registration
    ManagerState m_state = ManagerState::Idle;

    MenuEnums m_currentPageHandledEnum = MenuEnums::none; // the page that the player is just entering, or none
    std::vector<Candidate> m_currentEventPriorityList;
    int m_numberDialogsExpected = 0;

    DESCRIBE(DialogTriggerManager, MonoSingleton<DialogTriggerManager>, m_defaultDialogsPerPage, m_dialogsPerPage,
             FireHighPriorityDialog)
};
