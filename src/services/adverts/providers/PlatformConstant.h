#pragma once
#include "services/adverts/providers/AdProviderContext.h"

namespace Quovell::Advertisement {

class AdProvider;
using AdProviderClass = std::unique_ptr<AdProvider> (*)(const AdProviderContext& context);

// Which providers there are on this platform. A new network's provider is entered here.
namespace PlatformConstant {

int GetRuntimePlatform();
AdProviderClass TryGetAdProviderClassType(AdProviderType type); // null if there is none

}

}
