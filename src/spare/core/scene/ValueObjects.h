#pragma once
#include "engine/maths/Vector.h"

namespace Quovell {

// Holds a plain value that several owners share through a pointer.
template <class T> struct ValueObject {
    T value{};
};
using BoolObject = ValueObject<bool>;
using FloatObject = ValueObject<float>;
using IntObject = ValueObject<int>;
using Vector3Object = ValueObject<engine::Vector3>;
using QuaternionObject = ValueObject<engine::Quaternion>;

}
