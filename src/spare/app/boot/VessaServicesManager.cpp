#include "spare/app/boot/VessaServicesManager.h"
#include "core/systems/ProcessManager.h"
#include "services/platform/ServiceCalls.h"

VessaServicesManager::VessaServicesManager() {
    ProcessManager::SubscribeToAction(this, Quovell::SystemAction::Initialise,
                                      Bind<&VessaServicesManager::StartService>(this));
}

void VessaServicesManager::StartService() {
    ServiceCalls::Record("OnlineServices.Initialise", {{"environment", "production"}});
}
