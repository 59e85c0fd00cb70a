#pragma once
#include "common/time/TimeOfDay.h"
#include "core/Engine.h"
#include "engine/graphics/assets/Texture.h"

// The look of the water at each time of day. Must be on the same object as the WaterConfiguration.
class WaterConfigurationSource : public Component {
public:
    struct Look {
        float refractiveLightness = 1, reflectiveLightness = 1, emisiveUnderWaterLightness = 1;
        Ref<Texture> simpleColor;
        DESCRIBE(Look, void, refractiveLightness, reflectiveLightness, emisiveUnderWaterLightness, simpleColor)
    };

    const Look& LookAt(TimeOfDay time) const;
    // How much darker the water surface is from below. At 0 it isn't darker.
    float RefrAtenuationUnderWater() const { return m_refrAtenuationUnderWater; }

private:
    Look m_day, m_sunset, m_night, m_sunrise;
    float m_refrAtenuationUnderWater = 0;

    DESCRIBE(WaterConfigurationSource, Component, m_day, m_sunset, m_night, m_sunrise, m_refrAtenuationUnderWater)
};
