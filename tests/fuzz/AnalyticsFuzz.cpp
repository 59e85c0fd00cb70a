#include "fuzz/Fuzz.h"
#include "services/analytics/library/AnalyticsFiles.h"
#include <cstdlib>

FUZZ_TARGET(analytics_records) {
    // What is read goes back into a file of one event a line.
    const auto event = AnalyticsFiles::ParseRecord(input);
    if (event && (event->m_data.contains('\n') || event->m_eventAttempts < 0)) std::abort();
}
