#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/scene/NamedMember.h"
#include "shell/stacks/MenuEnums.h"

// Makes a dialog open by itself: says on which pages and how urgently, and asks the constraints on its object whether
// it is due. The dialog's own logic is reached through two described operations that answer with a flag.
class DialogTriggerController : public Component {
public:
    ENUMERATION(TriggerConditions, OnceDaily = 1, NumberOfRuns = 8, None = 1024)

    const std::string& DialogId() const { return m_dialogId; }
    const std::string& StateRoot() const { return m_stateRoot; }
    int Priority() const { return m_priority; } // the larger opens first
    bool KillSwitch() const { return m_killSwitch; }
    void SetKillSwitch(bool killed) { m_killSwitch = killed; }
    template <class Constraint> Ref<Constraint> GetTrigger() const { return GetObject().Find<Constraint>(); }

    bool CanShow(bool ignoreTriggerConstraints) const;
    bool LocationMatchEnum(MenuEnums page) const;
    // `none` stands for any page.
    bool ReadyToDisplay(MenuEnums page, bool ignoreTriggerConstraints) const;
    // The dialog opens in the next frame, even if the page is left meanwhile.
    void ReceivePermissionToShow() { StartRoutine(DelayShowDialog()); }
    void HighPriorityShow() { ReceivePermissionToShow(); }
    void MarkDialogAsShownNow();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine DelayShowDialog();

    // Authored
    std::string m_dialogId, m_stateRoot;
    int m_priority = 0;
    bool m_killSwitch = false, m_allowInFtue = false;
    std::vector<MenuEnums> m_menuLocation;
    Ref<Object> m_dialogLogicSceneObject; // may be left out
    Ref<Object> m_dialogDisplaySceneObject;
    std::string m_customLogicMethodName = "ValidToDisplay", m_displayMethodName = "Display";

    NamedMember m_logicMethod, m_displayMethod;

    DESCRIBE(DialogTriggerController, Component, m_dialogId, m_stateRoot, m_priority, m_killSwitch, m_allowInFtue,
             m_menuLocation, m_dialogLogicSceneObject, m_dialogDisplaySceneObject, m_customLogicMethodName,
             m_displayMethodName, ReceivePermissionToShow, HighPriorityShow)
};
