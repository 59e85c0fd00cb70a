#include "engine/text/TimeZone.h"
#include "engine/base/Shared.h"
#include <memory>
#include <unicode/timezone.h>

namespace engine::TimeZone {

namespace {

struct DeviceZone {
    std::unique_ptr<icu::TimeZone> rules{icu::TimeZone::createDefault()};
};

struct Offsets {
    // In milliseconds: offset of standard time from UTC, and what daylight saving time adds.
    std::int32_t base = 0, daylightSaving = 0;

    TimeSpan Sum() const { return TimeSpan::FromMilliseconds(base + daylightSaving); }
};

Offsets OffsetsAt(DateTime date, DateKind kind) {
    Offsets offsets;
    UErrorCode status = U_ZERO_ERROR;
    Shared<DeviceZone>().rules->getOffset(UDate(date.UnixMilliseconds()), kind == DateKind::Local, offsets.base,
                                          offsets.daylightSaving, status);
    // Cut the offset to whole minutes, because dates are written with offsets in hours and minutes. Long ago, some time
    // zones had offsets such as 0:53:28.
    offsets.base -= offsets.base % 60'000;
    return offsets;
}

}

TimeSpan OffsetAt(DateTime utc) { return OffsetsAt(utc, DateKind::Utc).Sum(); }

TimeSpan OffsetAtLocal(DateTime local) { return OffsetsAt(local, DateKind::Local).Sum(); }

TimeSpan BaseOffset() { return TimeSpan::FromMilliseconds(OffsetsAt(DateTime::UtcNow(), DateKind::Utc).base); }

bool Set(std::string_view name) {
    std::unique_ptr<icu::TimeZone> rules(icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(name)));
    if (*rules == icu::TimeZone::getUnknown()) return false;
    Shared<DeviceZone>().rules = std::move(rules);
    return true;
}

}
