#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

// Reads the JSON file of the cross-promotion service, and skips invalid adverts. At every level, a key with the suffix
// "-android" overrides the plain key.
namespace KVXPromoDataParser {

// Properties of this game and device. ParseMetadata() returns the adverts, pictures and texts that suit these
// properties.
struct Audience {
    std::string routerPropertyName, appVersion, languageId;
    Vector2 screen; // width and height in pixels
};

std::optional<KVXPromoMetaData> ParseMetadata(std::string_view text, const Audience& audience);

}
