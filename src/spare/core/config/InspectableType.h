#pragma once
#include "core/Engine.h"

namespace Quovell {

// Lets content files name a registered class, such as "Quovell.Spline, zolt-vrisk". The part after the comma is the
// name of this program.
class InspectableType {
public:
    InspectableType() = default;
    explicit InspectableType(const Type* type) : m_serializedType(GetAssemblyName(type)) {}

    static std::string GetAssemblyName(const Type* type) { return type ? type->name + ", zolt-vrisk" : ""; }

    const Type* GetType() const {
        return Type::Find(std::string_view(m_serializedType).substr(0, m_serializedType.find(',')));
    }
    std::string ToString() const { return GetType() ? GetType()->name : "(None)"; }

private:
    std::string m_serializedType;

    DESCRIBE(InspectableType, void, m_serializedType)
};

}
