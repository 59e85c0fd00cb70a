#pragma once
#include "services/platform/ServiceCalls.h"

// The service that tells where installs came from. Its calls have no answer, and are only recorded (ServiceCalls),
// an event under "Attribution." and its name.
namespace AttributionSdk {

void Initialise(std::string_view developerKey, std::string_view appID, bool anonymiseUser);
void Start();
void LogAdRevenue(std::string_view network, double revenue, std::string_view currency);

template <class Fields = ServiceCalls::Fields> void SendEvent(std::string_view name, const Fields& fields) {
    ServiceCalls::Record(FormatPooled("Attribution.{}", name), fields);
}

}
