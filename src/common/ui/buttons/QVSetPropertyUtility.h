#pragma once
#include "core/Engine.h"

// Setters that return true if the value has changed.
namespace QVSetPropertyUtility {

template <class T> bool SetStruct(T& field, const T& value) { return std::exchange(field, value) != value; }
template <class T> bool SetClass(Ref<T>& field, const Ref<T>& value) { return SetStruct(field, value); }
inline bool SetColor(Colour& field, const Colour& value) { return SetStruct(field, value); }

}
