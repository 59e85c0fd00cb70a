#include "run/environment/HideTrack.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Water.h"
#include "support/FlightTest.h"

using HideTrackTest = FlightTest;

TEST_F(HideTrackTest, AHiddenTrackIsNotMirroredEither) {
    StartOver(0);
    Object& lake = Object::Make("Lake");
    lake.SetTag("WaterTopMap");
    Water& water = lake.Add<Water>();
    water.SetReflectedLayers(LayerMask::All());
    const auto shows = [&](const char* layer) {
        return std::pair(Camera::Main()->CullingMask().Has(LayerNamed(layer)),
                         water.ReflectedLayers().Has(LayerNamed(layer)));
    };
    for (const bool hidden : {true, false}) {
        HideTrack(hidden);
        EXPECT_EQ(shows("Reflect"), std::pair(!hidden, !hidden));
        EXPECT_EQ(shows("Trackpieces"), std::pair(!hidden, true));
        EXPECT_EQ(shows("Default"), std::pair(true, true));
    }
}
