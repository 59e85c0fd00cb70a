#include "services/analytics/AttributionSdk.h"
#include "engine/text/Numbers.h"

namespace AttributionSdk {

// Doesn't add the developer's key to the list ServiceCalls::Recorded(), because the key is secret.
void Initialise(std::string_view /*developerKey*/, std::string_view appID, bool anonymiseUser) {
    ServiceCalls::Record("Attribution.Initialise", {{"appID", appID}, {"anonymiseUser", ToText(anonymiseUser)}});
}

void Start() { ServiceCalls::Record("Attribution.Start"); }

void LogAdRevenue(std::string_view network, double revenue, std::string_view currency) {
    ServiceCalls::Record("Attribution.AdRevenue",
                         {{"network", network}, {"revenue", ToText(revenue)}, {"currency", currency}});
}

}
