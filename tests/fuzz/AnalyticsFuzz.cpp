#include "fuzz/Fuzz.h"
#include "services/analytics/library/AnalyticsFiles.h"
#include <cstdlib>

FUZZ_TARGET(analytics_records) {
    // Events are written back to a file with one event per line, so an event must not contain a line break.
    const auto event = AnalyticsFiles::ParseRecord(input);
    if (event && (event->m_data.contains('\n') || event->m_eventAttempts < 0)) std::abort();
}
