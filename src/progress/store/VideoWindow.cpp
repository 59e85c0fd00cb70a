#include "progress/store/VideoWindow.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"

bool VideoWindow::IsOver(Limit limit, DateTime now) const {
    return (now - TimeValidation::Believable(start, now, DateTime())).TotalHours() >= limit.hours;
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
