#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/text/Date.h"
#include "engine/text/PooledText.h"
#include "menus/triggers/DialogTriggerController.h"

class ActiveProperties;

// A rule that keeps a dialog from pestering the player. It sits beside the dialog's DialogTriggerController, and keeps
// what it must remember in the save.
class DialogTriggerBase : public Component {
public:
    using TriggerConditions = DialogTriggerController::TriggerConditions;

    const std::string& DialogId() const { return GetObject().Get<DialogTriggerController>().DialogId(); }
    const std::string& StateRoot() const { return GetObject().Get<DialogTriggerController>().StateRoot(); }
    virtual TriggerConditions TriggerType() const = 0;
    virtual std::string DumpServerRoot() const = 0; // the limits that the server can set, for a person to read

    virtual bool CheckConstraint() = 0;
    virtual void MarkAsShown() = 0;
    void RemoveComponent() { Remove(); }

    // Fills in dd, MM, yyyy, hh (of 24) and mm.
    static std::string DateTimeToString(DateTime date, std::string customFormat);

protected:
    void OnCreate() override;
    virtual void Event_OnGameDataSaveRequest() = 0;
    virtual void Event_OnGameDataLoaded(const ActiveProperties& properties) = 0;

    PooledText SaveKey(std::string_view prefix) const;

    DESCRIBE(DialogTriggerBase, Component, RemoveComponent)
};
