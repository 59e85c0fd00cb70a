#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

// Collects messages about objects until the end of the frame, so that a developer can read them in the debugger. If
// there is no ObjectLogger, the messages are dropped.
class ObjectLogger : public Component, public HasInstance<ObjectLogger> {
public:
    // Stores a message for an object. If `subject` is a component, the message is stored for its object. Ignores any
    // other kind of `subject`.
    static void Log(Ref<Tracked> subject, std::string text);
    std::span<const std::string> MessagesOf(const Object& object) const;

protected:
    void OnCreate() override { s_instance = this; }

private:
    // Messages about each object, by the object's id.
    std::unordered_map<std::int64_t, std::vector<std::string>> m_objectMsgBin;
    Ref<Running> m_emptying;

    DESCRIBE(ObjectLogger, Component)
};
