/*
 * Registers the font fallback asset type, whose members are defined inline.
 */
#include "spare/common/localisation/FontAssetLanguageFallbackData.h"

REGISTER_TYPE(FontAssetLanguageFallbackData);
