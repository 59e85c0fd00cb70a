/*
 * Searches a class first and then its bases, so a method of the class hides one with the same name
 * further up.
 */
#include "spare/core/wrappers/MPType.h"

std::vector<const Member*> MPType::GetFields() const {
    std::vector<const Member*> fields;
    // An enumeration has a null `m_instance`, so the loop doesn't run and the list stays empty.
    for (const Type* type = m_instance; type; type = type->base)
        for (const Member& member : type->members)
            if (member.IsField()) fields.push_back(&member);
    return fields;
}

const Member* MPType::GetMethod(std::string_view name) const {
    for (const Type* type = m_instance; type; type = type->base)
        for (const Member& member : type->members)
            if (!member.IsField() && member.name == name) return &member;
    return nullptr;
}
