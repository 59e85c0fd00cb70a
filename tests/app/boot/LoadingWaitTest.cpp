#include "app/boot/LoadingWait.h"
#include "support/CoreTest.h"

namespace {

using LoadingWaitTest = CoreTest;

TEST_F(LoadingWaitTest, NamesTheRootsThatDoNotCome) {
    const ExpectedErrors errors;
    StartRoutine(Scene::Lasting(), WaitForRoots());
    RunSeconds(9);
    EXPECT_THAT(errors.Texts(), testing::IsEmpty());
    RunSeconds(9);
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(testing::HasSubstr("WheelofFortuneAnalytics")));
}

}
