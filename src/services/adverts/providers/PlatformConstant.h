#pragma once
#include "services/adverts/providers/AdProviderContext.h"

namespace Quovell::Advertisement {

class AdProvider;
using AdProviderClass = std::unique_ptr<AdProvider> (*)(const AdProviderContext& context);

// Lists the game's advert providers. The provider of a new advert network must be added here.
namespace PlatformConstant {

int GetRuntimePlatform();
AdProviderClass TryGetAdProviderClassType(AdProviderType type); // null if there is none

}

}
