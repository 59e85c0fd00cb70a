#pragma once
#include <string_view>

// Measures how long code takes, in development builds. Pairs of Begin and End can be nested.
namespace Quovell::QVProfile {

void Begin(std::string_view message);
void End(std::string_view message); // logs the time since the matching Begin

}

namespace QVProfile = Quovell::QVProfile;
