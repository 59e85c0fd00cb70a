#pragma once
#include "engine/maths/Vector.h"

namespace Quovell {

// A box around a plain value, for several holders to share.
template <class T> struct ValueObject {
    T value{};
};
using BoolObject = ValueObject<bool>;
using FloatObject = ValueObject<float>;
using IntObject = ValueObject<int>;
using Vector3Object = ValueObject<engine::Vector3>;
using QuaternionObject = ValueObject<engine::Quaternion>;

}
