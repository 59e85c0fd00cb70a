/*
 * Connects a dialog's rule to the save and load events, whose handlers derived classes supply.
 */
#include "ui/triggers/DialogTriggerBase.h"

#include "app/EventDispatch.h"
#include "app/LoadEvent.h"
#include "app/saves/ActiveProperties.h"
#include "ui/triggers/DialogTriggerController.h"

REGISTER_TYPE(DialogTriggerBase);

void DialogTriggerBase::OnCreate() {
    if (!EventDispatch::IsEventAlreadyFiring("OnGameDataSaveRequest"))
        EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &DialogTriggerBase::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &DialogTriggerBase::Event_OnGameDataLoaded, LoadEvent::Dependency::PlayerStats);
}

// The dialog's id keeps rules of one kind apart in the save: prefix "Shown_" and id "Rate" give
// "Shown_Rate".
std::string DialogTriggerBase::SaveKey(std::string_view prefix) const {
    return std::string(prefix) + GetObject().Get<DialogTriggerController>().DialogId();
}
