/*
 * Registers the type of the analytics configuration, and does nothing else.
 */
#include "online/analytics/library/QVAnalyticsConfigurationAsset.h"

REGISTER_TYPE(QVAnalyticsConfigurationAsset);
