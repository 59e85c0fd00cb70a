#pragma once
#include "core/Engine.h"

namespace Quovell {

// A registered class, or none, as a field that is authored and saved: "Quovell.Spline, zolt-vrisk".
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
