#include "localisation/FontAssetLanguageFallbackData.h"

REGISTER_TYPE(FontAssetLanguageFallbackData);
