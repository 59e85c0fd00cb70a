#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The service that tells where installs came from. Its calls have no answer, and are only recorded (ServiceCalls),
// an event under "Attribution." and its name.
namespace AttributionSdk {

using Values = std::vector<std::pair<std::string, std::string>>;

void Initialise(std::string_view developerKey, std::string_view appID, bool anonymiseUser);
void Start();
void SendEvent(std::string_view name, Values values);
void LogAdRevenue(std::string_view network, double revenue, std::string_view currency);

}
