#pragma once

#include "core/Engine.h"
#include "engine/text/Date.h"
#include "engine/text/PooledText.h"
#include "menus/triggers/DialogTriggerController.h"
#include <string>
#include <string_view>

class ActiveProperties;

// Base of the rules that limit how often a dialog opens by itself. Lives on the same object as the dialog's
// DialogTriggerController, and keeps its data in the save.
class DialogTriggerBase : public Component {
public:
    using TriggerConditions = DialogTriggerController::TriggerConditions;

    const std::string& DialogId() const { return GetObject().Get<DialogTriggerController>().DialogId(); }
    const std::string& StateRoot() const { return GetObject().Get<DialogTriggerController>().StateRoot(); }
    virtual TriggerConditions TriggerType() const = 0;
    virtual std::string DumpServerRoot() const = 0; // settings that the server can change, such as "MinRunCount: 3"

    virtual bool CheckConstraint() = 0;
    virtual void MarkAsShown() = 0;
    void RemoveComponent() { Remove(); }

    // Replaces dd, MM, yyyy, hh (0 to 23) and mm in the format.
    static std::string DateTimeToString(DateTime date, std::string customFormat);

protected:
    void OnCreate() override;
    virtual void Event_OnGameDataSaveRequest() = 0;
    virtual void Event_OnGameDataLoaded(const ActiveProperties& properties) = 0;

    PooledText SaveKey(std::string_view prefix) const;

    DESCRIBE(DialogTriggerBase, Component, RemoveComponent)
};
