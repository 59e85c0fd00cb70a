#include "app/boot/LoadingWait.h"
#include "support/WorldTest.h"

namespace {

using LoadingWaitTest = WorldTest;

TEST_F(LoadingWaitTest, NamesTheRootsThatDoNotCome) {
    const ExpectedErrors errors;
    StartRoutine(Scene::Lasting(), WaitForRoots());
    RunSeconds(9);
    EXPECT_THAT(errors.Texts(), testing::IsEmpty());
    RunSeconds(9);
    EXPECT_THAT(errors.Texts(), testing::ElementsAre(testing::HasSubstr("WheelofFortuneAnalytics")));
}

}
