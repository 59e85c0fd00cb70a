#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"

class ActiveProperties;

// A rule that keeps a dialog from pestering the player. It sits beside the dialog's DialogTriggerController, and keeps
// what it must remember in the save.
class DialogTriggerBase : public Component {
public:
    virtual bool CheckConstraint() = 0;
    virtual void MarkAsShown() = 0;

protected:
    void OnCreate() override;
    virtual void Event_OnGameDataSaveRequest() = 0;
    virtual void Event_OnGameDataLoaded(const ActiveProperties& properties) = 0;

    std::string SaveKey(std::string_view prefix) const;

    DESCRIBE(DialogTriggerBase, Component)
};
