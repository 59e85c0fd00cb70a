/*
 * Applies quality presets and reads back the level in force, once with a level that has no preset
 * and once with a preset name the engine does not know.
 */
#include "core/performance/VisualQualityManager.h"
#include "engine/device/Screen.h"
#include "support/CoreTest.h"

using namespace Quovell;
using enum PerformanceProfile::QualityLevel;
using VisualQualityManagerTest = CoreTest;

TEST_F(VisualQualityManagerTest, AnUnknownLevelTakesTheFirstConfigurationAndAnUnknownPresetChangesNothing) {
    const std::vector<VessaQualityConfiguration> presets{{{Low}, "Low"}, {{High}, "Ultra"}};
    // No preset is for Medium, so the first one, "Low", is applied and gives level 0.
    VisualQualityManager::GetConfiguration(presets, Medium).Apply();
    EXPECT_EQ(Screen::QualityLevel(), 0);
    const ExpectedErrors errors;
    VisualQualityManager::GetConfiguration(presets, High).Apply();
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::StartsWith("Quality setting \"Ultra\"")));
    EXPECT_EQ(Screen::QualityLevel(), 0);
}
