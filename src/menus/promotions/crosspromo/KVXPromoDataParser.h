#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

// Reads the file of the cross-promotion service. A key with "-android" behind it wins over the plain one, at every
// level. An advert that is broken is left out alone; the reasons go to KVXPromo::DebugLog.
namespace KVXPromoDataParser {

// Whom the adverts are for.
struct Audience {
    std::string routerPropertyName, appVersion, languageId;
    Vector2 screen; // pixels
};

std::optional<KVXPromoMetaData> ParseMetadata(std::string_view text, const Audience& audience);

}
