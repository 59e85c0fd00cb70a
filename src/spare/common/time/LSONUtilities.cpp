/*
 * Turns property text into a UTC date by trying ten formats in turn; the first one that parses
 * wins.
 */
#include "spare/common/time/LSONUtilities.h"
#include "engine/text/Strings.h"

DateTime LSONUtilities::GetDateTimeForLSONProperty(std::string_view text, const std::function<void()>& onFailure) {
    // "3/5/2024_13.07" becomes "3/5/2024 13:07", which fits "M/d/yyyy H:mm".
    const std::string plain = ReplaceAll(ReplaceAll(text, "_", " "), ".", ":");
    for (const std::string day : {"M/d/yyyy", "yyyy-M-d"})
        for (const char* time : {"", " H:mm", " H:mm:ss", " h:mm tt", " h:mm:ss tt"})
            if (const std::optional<DateTime> date = ParseDate(Trimmed(plain), {day + time, DateKind::Utc}))
                return *date;
    if (onFailure) onFailure();
    return DateTime::Min();
}
