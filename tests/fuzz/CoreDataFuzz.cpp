/*
 * Feeds text to the readers of JSON, bundle catalogues, property files, dates and versions.
 * Rejected input ends a check early. What is accepted must mostly survive being written and read
 * again, or being copied.
 */
#include "common/bundles/AssetBundleCatalogue.h"
#include "core/json/JSONRecord.h"
#include "core/json/JSONSerializer.h"
#include "core/properties/PropertyFileText.h"
#include "core/properties/QVPropertyStore.h"
#include "core/time/TimeUtils.h"
#include "core/time/Version.h"
#include "core/time/VersionChecker.h"
#include "engine/io/Folders.h"
#include "fuzz/Fuzz.h"
#include <fstream>

FUZZ_TARGET(json) {
    const JSONTree<> tree = JSONSerializer::Decode(input);
    if (!tree) return;
    const std::string written = JSONSerializer::Encode(tree);
    Require(JSONSerializer::Encode(tree->Clone()) == written);
    // Only printable ASCII may be written, so line breaks and other characters must come out
    // escaped.
    Require(std::ranges::all_of(written, [](char byte) { return byte >= ' ' && byte <= '~'; }));
}

FUZZ_TARGET(catalogue) {
    const auto catalogue = JSONRecord::Read<AssetBundleCatalogue::SerializableAssetBundleCatalogue>(input);
    if (catalogue) Require(JSONRecord::Write(JSONRecord::DeepCopy(*catalogue)) == JSONRecord::Write(*catalogue));
}

FUZZ_TARGET(property_file) {
    // The temporary stream closes at the end of this statement, so the file is complete before the
    // store loads it.
    std::ofstream(Folders::Data() + "/FuzzedProperties", std::ios::binary) << input;
    QVPropertyStore store("FuzzedProperties", 1, "FuzzedProperties");
    QVPropertyStore::Load();
    Require(store.IsLoaded());
}

// Tests the decrypted text of a property file. The target property_file hardly gets that far, because nearly every
// change to an encrypted file turns its text into noise.
FUZZ_TARGET(property_text) {
    const std::optional<QVPropertyList> read = Quovell::PropertyFileText::Read(input, 1);
    if (!read) return;
    const std::optional<QVPropertyList> again =
        Quovell::PropertyFileText::Read(Quovell::PropertyFileText::Write(*read, 1), 1);
    // Compares the number of properties only, not their values.
    Require(again && again->Properties().size() == read->Properties().size());
}

FUZZ_TARGET(dates) {
    using namespace DateForms;
    for (const DateForm form : {general, timeToday, http, httpWithOffset, roundTrip})
        if (const auto date = ParseDate(input, form)) (void)ToText(*date, form);
    (void)ParseShortDate(input);

    // An accepted date must be in exactly the form that is written, so a second spelling of the
    // same day has to be rejected.
    if (const auto date = TimeUtils::DateFromString(input)) Require(TimeUtils::DateToString(*date) == input);
    if (const auto date = TimeUtils::DateTimeFromString(input)) {
        Require(TimeUtils::DateTimeToString(*date) == input);
        Require(TimeUtils::FromUnixTime(TimeUtils::ToUnixTimeMs(*date)) == *date);
        // The result must be strictly later, even if the date is midnight itself.
        Require(TimeUtils::GetNextDatePastUtcMidnight(*date, 0) > *date);
    }
}

FUZZ_TARGET(versions) {
    if (const Result<Version> version = Version::Parse(input))
        Require(Version::Parse(version->ToString()).value() == *version);
    Require(VersionChecker::IsVersionUpToDate(input, input));
    // Any two versions must be comparable: at least one is up to date with respect to the other,
    // even if the input is no version.
    Require(VersionChecker::IsVersionUpToDate(input, "7.7.0") || VersionChecker::IsVersionUpToDate("7.7.0", input));
}
