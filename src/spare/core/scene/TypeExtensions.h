#pragma once
#include "core/Engine.h"

namespace Quovell::TypeExtensions {

// True for member function pointers. The specialisations below add function pointers, Callback and std::function.
template <class T> constexpr bool isDelegate = std::is_member_function_pointer_v<T>;
template <class Answer, class... Arguments> constexpr bool isDelegate<Answer (*)(Arguments...)> = true;
template <class Signature> constexpr bool isDelegate<Callback<Signature>> = true;
template <class Signature> constexpr bool isDelegate<std::function<Signature>> = true;

}
