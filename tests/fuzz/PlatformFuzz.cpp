/*
 * Reads input as the replies and messages that consent, gift codes, permissions and the web view
 * get from outside, and checks rules which the parsed results must keep.
 */
#include "core/json/JSONRecord.h"
#include "engine/io/Urls.h"
#include "fuzz/Fuzz.h"
#include "menus/giftcodes/GiftCodeRecords.h"
#include "services/consent/LegalFiles.h"
#include "services/consent/QVWebView.h"
#include "services/consent/RequestAccessData.h"
#include "services/platform/plugins/NQAndroidPermissionsManager.h"

// Data from the host must stay the same when it is written to the cache and read back.
FUZZ_TARGET(legal) {
    constexpr auto whole = LegalFiles::AgeGateVersion::Required;
    // An unreadable cache counts as an empty one. The version and the index are then tried on the
    // same input, so an input that is only one of these still reaches the round trip.
    ComplianceCacheAPI cache = LegalFiles::ReadCache(input, whole).value_or(ComplianceCacheAPI());
    if (const auto version = LegalFiles::ReadVersion(input, whole)) cache.m_versionData = *version;
    if (const auto index = LegalFiles::ReadCountryIndex(input)) cache.m_countryIndex = *index;
    const auto again = LegalFiles::ReadCache(JSONRecord::Write(cache), whole);
    Require(again && again->m_countryIndex.countries.size() == cache.m_countryIndex.countries.size());

    if (const auto documents = LegalFiles::ReadDocuments(input))
        for (const std::string& address : {documents->PP, documents->TOU})
            Require(address.empty() || Urls::IsWeb(address));
    (void)JSONRecord::Read<RequestAccessData>(input);
}

FUZZ_TARGET(gift) {
    const auto reply = GiftCodeActivityCallbackClass::Read(input);
    // An input that is no reply is read as the reward list itself, which spares the fuzzer from
    // finding the outer form first.
    for (const auto& reward : GiftCodeActivityRewardClass::ReadList(reply ? reply->data : input))
        Require(reward.num > 0);
    (void)QelboCenterFun::SignSplicing(input);
}

FUZZ_TARGET(device_messages) {
    // A result needs a colon of its own in the input.
    Require(NQAndroidPermissionsManager::DecodeResults(input).size() <= std::size_t(std::ranges::count(input, ':')));
    if (QVWebView::IsNull()) Object::Make("QVWebView").Add<QVWebView>();
    QVWebView::Instance()->Native_PageViewedAnalytics(std::string(input));
}
