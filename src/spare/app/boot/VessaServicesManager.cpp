/*
 * Subscribes to the Initialise action, records the start of the online services when it runs, and
 * hands over ReportErrors to log what went wrong.
 */
#include "spare/app/boot/VessaServicesManager.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "services/platform/ServiceCalls.h"

namespace {

void ReportErrors() {
    // Empty for the first error. Each later one is a cause, and is logged with the suffix set
    // below.
    std::string_view kind;
    for (const std::string& error : Shared<VessaServicesManager::Services>().errors) {
        QVOutput::LogError("Could not initialise Vessa Gaming Services{}: {}", kind, error);
        kind = " - InnerException";
    }
}

}

VessaServicesManager::VessaServicesManager() {
    ProcessManager::SubscribeToAction(this, Quovell::SystemAction::Initialise,
                                      Bind<&VessaServicesManager::StartService>(this));
}

void VessaServicesManager::StartService() {
    ServiceCalls::Record("OnlineServices.Initialise", {{"environment", "production"}});
    ServiceCalls::Answer(&ReportErrors);
}
