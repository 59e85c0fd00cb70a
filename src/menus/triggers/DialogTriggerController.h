#pragma once

#include "core/Engine.h"
#include "engine/scene/NamedMember.h"
#include "shell/stacks/MenuEnums.h"
#include <string>
#include <vector>

// Opens a dialog by itself on certain pages. The content files name two functions: one checks whether the dialog can
// open, the other opens it.
class DialogTriggerController : public Component {
public:
    ENUMERATION(TriggerConditions, OnceDaily = 1, NumberOfRuns = 8, None = 1024)

    const std::string& DialogId() const { return m_dialogId; }
    const std::string& StateRoot() const { return m_stateRoot; }
    int Priority() const { return m_priority; } // the dialog with the highest priority opens first
    bool KillSwitch() const { return m_killSwitch; }
    void SetKillSwitch(bool killed) { m_killSwitch = killed; }
    template <class Constraint> Ref<Constraint> GetTrigger() const { return GetObject().Find<Constraint>(); }

    bool CanShow(bool ignoreTriggerConstraints) const;
    bool LocationMatchEnum(MenuEnums page) const;
    // Returns true if the dialog can open on this page. Pass MenuEnums::none to check everything except the page.
    bool ReadyToDisplay(MenuEnums page, bool ignoreTriggerConstraints) const;
    // Opens the dialog in the next frame, even if the player leaves the page meanwhile.
    void ReceivePermissionToShow() { StartRoutine(DelayShowDialog()); }
    void HighPriorityShow() { ReceivePermissionToShow(); }
    void MarkDialogAsShownNow();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine DelayShowDialog();

    std::string m_dialogId, m_stateRoot;
    int m_priority = 0;
    bool m_killSwitch = false, m_allowInFtue = false;
    std::vector<MenuEnums> m_menuLocation;
    Ref<Object> m_dialogLogicSceneObject; // may be null
    Ref<Object> m_dialogDisplaySceneObject;
    std::string m_customLogicMethodName = "ValidToDisplay", m_displayMethodName = "Display";

    NamedMember m_logicMethod, m_displayMethod;

    DESCRIBE(DialogTriggerController, Component, m_dialogId, m_stateRoot, m_priority, m_killSwitch, m_allowInFtue,
             m_menuLocation, m_dialogLogicSceneObject, m_dialogDisplaySceneObject, m_customLogicMethodName,
             m_displayMethodName, ReceivePermissionToShow, HighPriorityShow)
};
