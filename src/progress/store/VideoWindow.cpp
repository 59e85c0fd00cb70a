#include "progress/store/VideoWindow.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"

bool VideoWindow::IsOver(Limit limit, DateTime now) const {
    // If `start` is too far in the future, it was saved while the clock was wrong. The earliest date, DateTime(), then
    // ends the time window.
    const DateTime opened = TimeValidation::Believable(start, now.AddHours(limit.hours), DateTime());
    return (now - opened).TotalHours() >= limit.hours;
}

void VideoWindow::Count(Limit limit, DateTime now) {
    if (IsOver(limit, now)) *this = {.start = now};
    ++uses;
}

void VideoWindow::Load(const ActiveProperties& properties, Keys keys) {
    const std::optional<DateTime> saved = properties.TryGetDateTime(keys.start);
    *this = saved ? VideoWindow{*saved, properties.GetInt(keys.uses)} : VideoWindow();
}

void VideoWindow::Store(Keys keys) const {
    PropertyStore::Store(keys.start, Utilities::DateTimeToString(start));
    PropertyStore::Store(keys.uses, uses);
}
