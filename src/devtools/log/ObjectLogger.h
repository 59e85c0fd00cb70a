#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

// Gathers messages by the object that they are about, until the end of the frame: for a look with the debugger.
// Without one they are dropped.
class ObjectLogger : public Component, public HasInstance<ObjectLogger> {
public:
    // A component stands for its object. Anything else is ignored.
    static void Log(Ref<Tracked> subject, std::string text);
    std::span<const std::string> MessagesOf(const Object& object) const;

protected:
    void OnCreate() override { s_instance = this; }

private:
    std::unordered_map<std::int64_t, std::vector<std::string>> m_objectMsgBin; // by the object's id
    Ref<Running> m_emptying;

    DESCRIBE(ObjectLogger, Component)
};
