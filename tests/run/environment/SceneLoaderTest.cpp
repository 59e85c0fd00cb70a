#include "run/environment/SceneLoader.h"
#include "common/AppModes.h"
#include "engine/graphics/renderers/Water.h"
#include "support/BootedGameTest.h"

using SceneLoaderTest = BootedGameTest;
using WaterType = SceneLoader::WaterType;

TEST_F(SceneLoaderTest, LoadsTheDevicesWaterOnceAndSwitchesItForDevelopers) {
    const auto waters = [] { return Scene::FindAllByTag("Water_Scene_Element").size(); };
    ASSERT_TRUE(Boot({"--set", "memory=600"}));
    EXPECT_EQ(SceneLoader::GetCurrentWaterType(), WaterType::lowEnd);
    AppModes::RequestReset(AppMode::Menu);
    ASSERT_TRUE(ReachMenu());
    EXPECT_EQ(waters(), 1u);
    EXPECT_FALSE(Scene::FindFirst<Water>());

    EventDispatch::GenerateEvent("OnWaterTypeChanged", WaterType::highEnd);
    ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
    EXPECT_EQ(SceneLoader::GetCurrentWaterType(), WaterType::highEnd);
    EXPECT_EQ(waters(), 1u);
    EXPECT_TRUE(Scene::FindFirst<Water>());
}
