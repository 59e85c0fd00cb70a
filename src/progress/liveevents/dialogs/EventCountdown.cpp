/*
 * Formats the difference between a moment and the current UTC time, after first handling the
 * moment that means no end.
 */
#include "progress/liveevents/dialogs/EventCountdown.h"
#include "common/localisation/StringTable.h"
#include "common/time/TimeValidation.h"

TimeDisplay EventCountdown(TimeDisplay::DisplayType type, DateTime momentUtc) {
    if (momentUtc == DateTime::Max()) return {StringTable::GetString("EVENT_ON_NOW"_text)};
    return TimeDisplay::GetFormattedTime(type, momentUtc - TimeValidation::GetCurrentTimeUtc());
}
