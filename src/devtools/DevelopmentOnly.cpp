#include "devtools/DevelopmentOnly.h"
#include "core/logging/QVDebug.h"

REGISTER_TYPE(DevelopmentOnly);

void DevelopmentOnly::OnCreate() {
    if (!QVDebug::IsDevelopmentBuild()) return;
    for (const Ref<Object>& original : m_templates) original->Copy(GetObject()).SetName(original->Name());
}
