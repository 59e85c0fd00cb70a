/*
 * Parses promotion metadata and requires that each ad's store address passes the web check and
 * both its texture file names pass the plain name check.
 */
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "fuzz/Fuzz.h"
#include "menus/promotions/crosspromo/KVXPromoDataParser.h"

FUZZ_TARGET(cross_promotion) {
    const auto metaData = KVXPromoDataParser::ParseMetadata(input, {"vrisk_router", "7.7.0", "en", {1080, 2340}});
    if (!metaData) return;
    for (const KVXPromoAd& ad : metaData->allAds)
        Require(Urls::IsWeb(ad.StoreURL) && Paths::IsPlainName(ad.IconTexture.LocalFileName()) &&
                Paths::IsPlainName(ad.FullScreenTexture.LocalFileName()));
}
