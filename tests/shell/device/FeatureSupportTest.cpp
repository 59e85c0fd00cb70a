/*
 * Checks how a device is graded by its memory and processors or by its model, and which features
 * that grade turns on. Each case sets the device values and calls Restart() before it asks, so
 * that no answer carries over from the case before.
 */
#include "shell/device/FeatureSupport.h"
#include "engine/device/Device.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using FeatureSupportTest = WorldTest;

TEST_F(FeatureSupportTest, AnswersByTheTierOfTheDevice) {
    // The highest tier needs both figures: a memory of 2000 or 3 processors is enough to lose it,
    // and then Shadows works but Shore doesn't.
    const struct {
        int memory, processors;
        bool shadows, shore, lowEnd;
    } devices[] = {
        {2048, 8, true, true, false},   {2000, 8, true, false, false}, {2048, 3, true, false, false},
        {1536, 8, false, false, false}, {290, 8, false, false, true},
    };
    Device::graphicsVersion.Set("OpenGL ES 3.2");
    for (const auto& device : devices) {
        Device::memory.Set(device.memory);
        Device::processors.Set(device.processors);
        Restart();
        EXPECT_FALSE(FeatureSupport::IsSupported("Shadows"));
        Object& object = Object::Make("Device");
        // Kept inactive until the list is filled in, so that the component starts with its
        // features known.
        object.SetActive(false);
        AddAuthored<FeatureSupport>(
            object, "{ supportedFeatureList: [{ supportID: Shadows, androidSupport: [midEnd, highEnd] },"
                    "{ supportID: Shore, androidSupport: [highEnd] }] }");
        object.SetActive(true);
        EXPECT_EQ(FeatureSupport::IsSupported("SHADOWS"), device.shadows) << device.memory;
        EXPECT_EQ(FeatureSupport::IsSupported("Shore"), device.shore) << device.memory;
        EXPECT_EQ(FeatureSupport::IsLowEndDevice(), device.lowEnd) << device.memory;
        EXPECT_FALSE(FeatureSupport::IsSupported("Unknown"));
    }
}

TEST_F(FeatureSupportTest, SomeModelsHaveTheirTierWhateverTheirFigures) {
    using enum SupportedDevices::android;
    Device::memory.Set(290);
    // "sm-g965" and the empty model have no tier of their own, so the memory of 290 decides.
    for (const auto& [model, tier] :
         {std::pair("SM-G965F", highEnd), {"GT-I9505X", midEnd}, {"sm-g965", ultraLowEnd}, {"", ultraLowEnd}}) {
        Device::model.Set(model);
        Restart();
        EXPECT_EQ(SupportedDevices::getAndroidDevicePower(), tier) << model;
    }
}
