#include "devtools/log/ObjectLogger.h"

REGISTER_TYPE(ObjectLogger);

void ObjectLogger::Log(Ref<Tracked> subject, std::string text) {
    const Ref<ObjectLogger> logger = s_instance;
    const Ref<Component> component = subject.As<Component>();
    const Ref<Object> object = component ? Ref(component->GetObject()) : subject.As<Object>();
    if (!logger || !logger->Active() || !object) return;
    logger->m_objectMsgBin[object->InstanceId()].push_back(std::move(text));
    if (!logger->m_emptying)
        logger->m_emptying =
            logger->StartRoutine(CallAfter(EndOfFrame(), [logger] { logger->m_objectMsgBin.clear(); }));
}

std::span<const std::string> ObjectLogger::MessagesOf(const Object& object) const {
    const auto found = m_objectMsgBin.find(object.InstanceId());
    return found == m_objectMsgBin.end() ? std::span<const std::string>() : found->second;
}
