#pragma once
#include "core/Engine.h"

namespace Quovell::TypeExtensions {

// Whether a type is a reference to something callable.
template <class T> constexpr bool isDelegate = std::is_member_function_pointer_v<T>;
template <class Answer, class... Arguments> constexpr bool isDelegate<Answer (*)(Arguments...)> = true;
template <class Signature> constexpr bool isDelegate<Callback<Signature>> = true;
template <class Signature> constexpr bool isDelegate<std::function<Signature>> = true;

}
