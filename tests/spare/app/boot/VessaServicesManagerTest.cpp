/*
 * Checks that a failed start of the services logs the failure and its inner cause as two errors,
 * each with its own prefix.
 */
#include "spare/app/boot/VessaServicesManager.h"
#include "core/systems/ProcessManager.h"
#include "support/CoreTest.h"

using VessaServicesManagerTest = CoreTest;

TEST_F(VessaServicesManagerTest, AFailureIsLoggedWithItsCauses) {
    ProcessManager::RegisterSystem<VessaServicesManager>();
    Shared<VessaServicesManager::Services>().errors = {"no service", "no network"};
    const ExpectedErrors errors;
    ProcessManager::ProcessSystemAction(Quovell::SystemAction::Initialise);
    // The log is read two frames later, so the errors need not appear within the action itself.
    RunFrames(2);
    EXPECT_THAT(errors.Texts(),
                testing::ElementsAre("Could not initialise Vessa Gaming Services: no service",
                                     "Could not initialise Vessa Gaming Services - InnerException: no network"));
}
