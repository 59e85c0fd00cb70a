#include "menus/triggers/DialogTriggerController.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "menus/triggers/DialogTriggerBase.h"
#include "menus/triggers/DialogTriggerManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include <algorithm>

REGISTER_TYPE(DialogTriggerController);

namespace {

// Returns the method with this name from the first component that has one.
NamedMember FindMethodOnSceneObject(Ref<Object> subject, std::string_view name) {
    if (!subject) return {};
    for (Component* component : subject->Components())
        if (const NamedMember method(*component, name); method) return method;
    return {};
}

bool Ask(const NamedMember& method) { return method.Read() == Value(true); }

}

void DialogTriggerController::OnCreate() {
    m_logicMethod = FindMethodOnSceneObject(m_dialogLogicSceneObject, m_customLogicMethodName);
    m_displayMethod = FindMethodOnSceneObject(m_dialogDisplaySceneObject, m_displayMethodName);
}

void DialogTriggerController::OnStart() { DialogTriggerManager::Instance()->DialogRegisterForPages(*this); }

bool DialogTriggerController::CanShow(bool ignoreTriggerConstraints) const {
    if (m_killSwitch) return false;
    if (!m_allowInFtue && TutorialProgress::IsTrackTutorialEnabled()) return false;
    if (m_logicMethod && !Ask(m_logicMethod)) return false;
    return ignoreTriggerConstraints || std::ranges::all_of(GetObject().FindAll<DialogTriggerBase>(),
                                                           [](auto trigger) { return trigger->CheckConstraint(); });
}

bool DialogTriggerController::LocationMatchEnum(MenuEnums page) const {
    return std::ranges::count(m_menuLocation, page) > 0;
}

bool DialogTriggerController::ReadyToDisplay(MenuEnums page, bool ignoreTriggerConstraints) const {
    return (page == MenuEnums::none || LocationMatchEnum(page)) && CanShow(ignoreTriggerConstraints);
}

Routine DialogTriggerController::DelayShowDialog() {
    co_await NextFrame();
    if (!m_displayMethod) QVOutput::LogError("The dialog \"{}\" has no operation {}", m_dialogId, m_displayMethodName);
    else if (Ask(m_displayMethod)) MarkDialogAsShownNow();
}

void DialogTriggerController::MarkDialogAsShownNow() {
    for (const Ref<DialogTriggerBase> trigger : GetObject().FindAll<DialogTriggerBase>()) trigger->MarkAsShown();
    PropertyStore::SaveDelayed();
}
