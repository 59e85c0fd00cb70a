/*
 * Writes each call to the attribution service as one ServiceCalls record, with its arguments
 * turned into named text values.
 */
#include "online/analytics/AttributionSdk.h"

#include "engine/text/Numbers.h"
#include "online/platform/ServiceCalls.h"

namespace AttributionSdk {

// The key is a secret, and stays out of the record.
void Initialise(std::string_view /*developerKey*/, std::string_view appID, bool anonymiseUser) {
    ServiceCalls::Record(
        {"Attribution.Initialise", {{"appID", std::string(appID)}, {"anonymiseUser", ToText(anonymiseUser)}}});
}

void Start() { ServiceCalls::Record({"Attribution.Start"}); }

// The prefix keeps these apart from other services' records: the name "signup" is recorded as
// "Attribution.signup". The values are taken by value, so a caller that moves its list in saves a
// copy.
void SendEvent(std::string_view name, Values values) {
    ServiceCalls::Record({fmt::format("Attribution.{}", name), std::move(values)});
}

void LogAdRevenue(std::string_view network, double revenue, std::string_view currency) {
    ServiceCalls::Record(
        {"Attribution.AdRevenue",
         {{"network", std::string(network)}, {"revenue", ToText(revenue)}, {"currency", std::string(currency)}}});
}

}
