/*
 * Registers the asset type that stores a setting for authoring tools.
 */
#include "spare/services/analytics/library/QVAnalyticsConfigurationAsset.h"

REGISTER_TYPE(QVAnalyticsConfigurationAsset);
