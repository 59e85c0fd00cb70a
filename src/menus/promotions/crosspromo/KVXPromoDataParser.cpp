/*
 * Turns the JSON text of the service into a KVXPromoMetaData in one pass, without keeping any
 * state between calls. ParseMetadata() finds the router object, lets ParseVersionRouter() choose
 * the name of a root object for the game's version, and takes the list of advert names from that
 * root. The root and the adverts are all looked up by name at the top level of the file. A fault
 * in the router, the root or the list makes the whole result empty, while a fault in one advert or
 * picture costs only that entry.
 */
#include "menus/promotions/crosspromo/KVXPromoDataParser.h"
#include "core/json/JSONHashtable.h"
#include "core/json/JSONReader.h"
#include "engine/io/Urls.h"
#include "engine/text/Numbers.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

namespace {

using JSONHelper::TryConvertToType;

// Returns std::nullopt, which converts to every std::optional, so that functions with different
// result types can log the reason and leave in one statement.
std::nullopt_t Refuse(std::string_view reason, std::string_view subject = {}) {
    KVXPromo::DebugLog("KVXPromoDataParser : {}{}", reason, subject);
    return std::nullopt;
}

// The "-android" key wins by being present, not by being usable. If "iconimage-android" holds a
// string, GetPropertyAsDic() returns null, although "iconimage" may hold a proper object.
const IJsonObject* FindProperty(const JSONHashtable& object, std::string_view key) {
    const IJsonObject* forPlatform = object.Get(fmt::format("{}-android", key));
    return forPlatform ? forPlatform : object.Get(key);
}

// Callers can't tell a missing key from a value of another type: the cast gives null for both.
const JSONHashtable* GetPropertyAsDic(const JSONHashtable& object, std::string_view key) {
    return dynamic_cast<const JSONHashtable*>(FindProperty(object, key));
}

const JSONArray* GetPropertyAsObjList(const JSONHashtable& object, std::string_view key) {
    return dynamic_cast<const JSONArray*>(FindProperty(object, key));
}

// An empty result stands for a missing text, so callers test for empty() instead of an optional.
std::string GetPropertyAsString(const JSONHashtable& object, std::string_view key) {
    return TryConvertToType<std::string>(FindProperty(object, key)).value_or("");
}

// Reads a whole number, with or without quotes. Returns 0 for any other value.
int GetPropertyAsInt(const JSONHashtable& object, std::string_view key) {
    // A number is turned into text first, so that both forms pass through ParseNumber<int>() and a
    // 64-bit value isn't cut down to an int by a cast.
    const std::optional<std::int64_t> number = TryConvertToType<std::int64_t>(FindProperty(object, key));
    return ParseNumber<int>(number ? ToText(*number) : GetPropertyAsString(object, key)).value_or(0);
}

// A value that doesn't convert to bool is read as a whole number, where 0 means false and anything
// else true.
bool GetPropertyAsBool(const JSONHashtable& object, std::string_view key) {
    return TryConvertToType<bool>(FindProperty(object, key)).value_or(GetPropertyAsInt(object, key) != 0);
}

// Splits "1.2.0" into its numbers. Here, 1.2.0 counts as newer than 1.2. The class Version isn't used, because it
// treats them as equal.
std::optional<std::vector<int>> ParseVersion(std::string_view text) {
    constexpr std::size_t mostParts = 4;
    std::vector<int> parts;
    // A part that isn't a number becomes -1, which the check below refuses together with negative
    // numbers: "1.x.0" gives {1, -1, 0} and so no version.
    for (const std::string& part : Split(text, '.')) parts.push_back(ParseNumber<int>(part).value_or(-1));
    // The test for an empty list has to come first, because std::ranges::min() needs at least one
    // element.
    if (parts.empty() || parts.size() > mostParts || std::ranges::min(parts) < 0) return {};
    return parts;
}

// The router maps versions of the game to names of JSON objects. Returns the name for the latest version that isn't
// newer than this game.
std::optional<std::string> ParseVersionRouter(const JSONHashtable& router, std::string_view appVersion) {
    const std::optional<std::vector<int>> own = ParseVersion(appVersion);
    std::optional<std::vector<int>> best;
    std::string bestKey;
    for (const std::string& key : router.Keys()) {
        const std::optional<std::vector<int>> version = ParseVersion(key);
        // An empty optional compares as less than any version. So a key that isn't a version is
        // skipped here, and if the game's own version can't be read, every key counts as too new
        // and none is chosen. With own version 1.3.0 and the keys 1.2, 1.10 and 1.2.5, 1.2 is
        // taken first, 1.10 is skipped because 10 is greater than 3, and 1.2.5 replaces 1.2.
        if (version <= best || version > own) continue;
        best = version;
        bestKey = key;
    }
    if (!best) return {};
    const std::string root = router.GetString(bestKey);
    KVXPromo::DebugLog("KVXPromoDataParser.ParseVersionRouter decided on: {} which equates to : {}", bestKey, root);
    return root;
}

// Tries the player's language first and then the entry "default", and treats an empty text like a
// missing one. An empty result doesn't make the metadata invalid.
std::optional<std::string> FindPressToPlayString(const JSONHashtable& file, std::string_view languageId) {
    const JSONHashtable* texts = GetPropertyAsDic(file, "PressToPlayString");
    if (!texts) return Refuse("missing PressToPlayString localised strings");
    for (const std::string_view key : {languageId, std::string_view("default")})
        if (std::string text = GetPropertyAsString(*texts, key); !text.empty()) return text;
    return {};
}

std::optional<KVXPromoTexture> ParseTexture(const JSONHashtable& object) {
    const int width = GetPropertyAsInt(object, "width"), height = GetPropertyAsInt(object, "height");
    // GetPropertyAsInt() gives 0 for a missing or unreadable size. Refusing 0 also keeps
    // ParseMainImage() from dividing by a width of zero.
    if (width == 0 || height == 0) return Refuse("ad is missing width and height information");
    std::string url = GetPropertyAsString(object, "url");
    if (url.empty()) return Refuse("ad is missing url");
    return KVXPromoTexture{std::move(url), Vector2(width, height)};
}

// Returns the picture whose aspect ratio is nearest to the screen's. Among pictures with the same ratio, takes the one
// with the nearest height.
std::optional<KVXPromoTexture> ParseMainImage(const JSONArray& pictures, Vector2 screen) {
    // Height as a whole percentage of the width. The rounding lets sizes with almost the same
    // shape count as equal: 1080 x 1920 and 720 x 1280 both give 178, and 1080 x 2340 gives 217.
    const auto shapeOf = [](Vector2 size) { return std::nearbyint(100.0 * size.y / size.x); };
    // For a screen of 1080 x 2340 (217), a picture of 1125 x 2436 (also 217) beats one of 1080 x
    // 1920 (178), because a distance of 0 is less than 39. The height decides only between
    // pictures of equal shape.
    const auto suitsBetter = [&](Vector2 size, Vector2 other) {
        if (shapeOf(size) == shapeOf(other)) return std::abs(screen.y - size.y) < std::abs(screen.y - other.y);
        return std::abs(shapeOf(screen) - shapeOf(size)) < std::abs(shapeOf(screen) - shapeOf(other));
    };

    std::optional<KVXPromoTexture> best;
    for (const JSONTree<>& entry : pictures) {
        const auto* object = dynamic_cast<const JSONHashtable*>(entry.get());
        const std::optional<KVXPromoTexture> picture = object ? ParseTexture(*object) : std::nullopt;
        if (!picture) continue;
        // An exact match can't be improved on, so the rest of the list isn't read.
        if (picture->Resolution == screen) return picture;
        // Both comparisons in suitsBetter() are strict, so the earlier picture in the list stays
        // when two suit equally well.
        if (!best || suitsBetter(picture->Resolution, best->Resolution)) best = picture;
    }
    return best;
}

// Returns an advert only if it is enabled and has a web link, a valid icon and at least one valid
// main picture. The first failed check ends the reading, so the log names one reason for each
// refused advert.
std::optional<KVXPromoAd> ParseAdData(const std::string& name, const JSONHashtable& object, Vector2 screen) {
    if (!GetPropertyAsBool(object, "enabled")) return Refuse("ad not enabled: ", name);
    const std::string storeLink = GetPropertyAsString(object, "storelink");
    // Accept only web addresses. Otherwise, an advert could make the device open a local file.
    if (!Urls::IsWeb(storeLink)) return Refuse("missing storelink property in ad ", name);

    const JSONHashtable* iconObject = GetPropertyAsDic(object, "iconimage");
    if (!iconObject) return Refuse("missing iconimage in ad ", name);
    const std::optional<KVXPromoTexture> icon = ParseTexture(*iconObject);
    if (!icon) return Refuse("no iconimage found in ad ", name);

    const JSONArray* pictures = GetPropertyAsObjList(object, "mainimages");
    if (!pictures) return Refuse("missing mainimages in ad ", name);
    const std::optional<KVXPromoTexture> picture = ParseMainImage(*pictures, screen);
    if (!picture) return Refuse("no mainimages found in ad ", name);
    return KVXPromoAd{name, *icon, *picture, storeLink};
}

}

std::optional<KVXPromoMetaData> KVXPromoDataParser::ParseMetadata(std::string_view text, const Audience& audience) {
    // Text that can't be read and a top level that isn't an object both end up as null here. The
    // pointers router, root and names lead into this tree, so file must stay alive until the
    // function returns.
    const auto file = Quovell::JSONReader::Read(text).value_or(nullptr).As<JSONHashtable>();
    if (!file) return Refuse("Invalid JSON");
    const JSONHashtable* router = GetPropertyAsDic(*file, audience.routerPropertyName);
    if (!router) return Refuse("missing ", audience.routerPropertyName);
    const std::optional<std::string> rootName = ParseVersionRouter(*router, audience.appVersion);
    if (!rootName) return Refuse("missing metaRoot specified from ", audience.routerPropertyName);
    const JSONHashtable* root = GetPropertyAsDic(*file, *rootName);
    if (!root) return Refuse("missing metaRoot: ", *rootName);
    const JSONArray* names = GetPropertyAsObjList(*root, "Ads");
    if (!names) return Refuse("missing Ads array in metaRoot ", *rootName);

    // FirstAd isn't compared with the list here. The launch button looks for the name itself, and
    // starts with the first advert if there is no match.
    KVXPromoMetaData metaData{.IsSystemEnabled = GetPropertyAsBool(*root, "SystemEnabled"),
                              .PressToPlayString = FindPressToPlayString(*file, audience.languageId),
                              .launchButtonMeta = {GetPropertyAsString(*root, "FirstAd")}};
    // Keeps the order of the names, but closes the gaps left by refused adverts: if the second of
    // three is disabled, the third gets index 1 in allAds. Indices used elsewhere refer to allAds,
    // not to the JSON list.
    for (int index = 0; index < names->Count(); ++index) {
        const std::string name = names->TryGetStringFromIndex(index).value_or("");
        const JSONHashtable* object = GetPropertyAsDic(*file, name);
        if (!object) Refuse("missing ad ", fmt::format("{} in metaRoot {}", name, *rootName));
        else if (auto ad = ParseAdData(name, *object, audience.screen)) metaData.allAds.push_back(*std::move(ad));
    }
    // The list may be empty at this point, which still counts as a successful result.
    return metaData;
}
