#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include "shell/stacks/MenuEnums.h"

class DialogTriggerController;

// Opens the dialogs that come by themselves: when the player arrives on a page, the most important few of those that
// are due there. Lives in the interface scene, before every controller.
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

    // Of two with one id the first stays, and the second is an error.
    void DialogRegisterForPages(DialogTriggerController& controller);

    // Opens those of a list with commas that may show, whatever the page. False if there is none.
    bool RequestDialog(int maxDialogs, std::string_view dialogIds, bool overridePriority,
                       bool ignoreTriggerConstraints);
    // Asks no page, priority or constraint.
    void FireHighPriorityDialog(std::string_view dialogId);

    // For dialogs that speak for themselves while their page is being entered. The wait gives them a few frames, and
    // then chooses among them.
    void DialogRegisterOption(std::string_view dialogId, MenuEnums page, int priority, bool wantsToShow);
    Routine WaitForDialogsToRegisterTheirOptions();

protected:
    void OnCreate() override;

private:
    struct Candidate {
        Ref<DialogTriggerController> controller;
        int priority = 0;
    };

    static void SortByPriority(std::vector<Candidate>& candidates);
    static bool ShowFirst(std::span<const Candidate> candidates, int limit); // false if there was none

    Routine HandlePageChange(MenuEnums page);
    void GatherCandidates();
    void TriggerDialogWithHighestPriority();
    void ForgetPage();
    Routine WaitForDialogToClose();
    void Interrupt();

    void Event_MenuEnteringPage(MenuEnums page);
    void Event_MenuLeavingPage(MenuEnums) { Interrupt(); }

    // Authored
    int m_defaultDialogsPerPage = 2;
    std::vector<DialogsPerMenuPage> m_dialogsPerPage;

    std::vector<Ref<DialogTriggerController>> m_dialogsList; // in the order of registration
    ManagerState m_state = ManagerState::Idle;

    // Of the page that is being entered
    MenuEnums m_currentPageHandledEnum = MenuEnums::none;
    std::vector<Candidate> m_currentEventPriorityList;
    int m_numberDialogsExpected = 0;

    DESCRIBE(DialogTriggerManager, MonoSingleton<DialogTriggerManager>, m_defaultDialogsPerPage, m_dialogsPerPage,
             FireHighPriorityDialog)
};
