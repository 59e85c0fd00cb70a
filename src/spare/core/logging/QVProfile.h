#pragma once
#include <string_view>

// Stop watches of development builds, one inside the other.
namespace Quovell::QVProfile {

void Begin(std::string_view message);
void End(std::string_view message); // logs how long ago the latest began; nothing if none has

}

namespace QVProfile = Quovell::QVProfile;
