#include "spare/services/platform/plugins/QelboAndroid.h"
#include "services/platform/ServiceCalls.h"
#include "support/CoreTest.h"

using QelboAndroidTest = CoreTest;

TEST_F(QelboAndroidTest, TheLoginsMessagesSetItsFlag) {
    const auto& receiver = Make<QelboAndroid>("QelboAndroid");
    for (const auto& [message, isLogin] :
         {std::pair("OnLoginSuccess", true), {"OnLogoutSuccess", true}, {"OnError", false}}) {
        ServiceCalls::Send("QelboAndroid", message, "");
        RunFrames(1);
        EXPECT_EQ(receiver.IsLogin(), isLogin) << message;
    }
}