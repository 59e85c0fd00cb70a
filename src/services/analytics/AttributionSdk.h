#pragma once
#include "services/platform/ServiceCalls.h"

// Simulates a service that finds out which adverts lead to installs. Nothing is sent: the calls are only added to the
// list ServiceCalls::Recorded().
namespace AttributionSdk {

void Initialise(std::string_view developerKey, std::string_view appID, bool anonymiseUser);
void Start();
void LogAdRevenue(std::string_view network, double revenue, std::string_view currency);

template <class Fields = ServiceCalls::Fields> void SendEvent(std::string_view name, const Fields& fields) {
    ServiceCalls::Record(FormatPooled("Attribution.{}", name), fields);
}

}
