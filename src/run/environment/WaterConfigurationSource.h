#pragma once
#include "common/time/TimeOfDay.h"
#include "core/Engine.h"
#include "engine/graphics/assets/Texture.h"

// How the water of a water scene looks at each time of day. Beside that scene's WaterConfiguration.
class WaterConfigurationSource : public Component {
public:
    struct Look {
        float refractiveLightness = 1, reflectiveLightness = 1, emisiveUnderWaterLightness = 1;
        Ref<Texture> simpleColor;
        DESCRIBE(Look, void, refractiveLightness, reflectiveLightness, emisiveUnderWaterLightness, simpleColor)
    };

    const Look& LookAt(TimeOfDay time) const;
    float RefrAtenuationUnderWater() const { return m_refrAtenuationUnderWater; } // how much darker its underside is

private:
    Look m_day, m_sunset, m_night, m_sunrise;
    float m_refrAtenuationUnderWater = 0;

    DESCRIBE(WaterConfigurationSource, Component, m_day, m_sunset, m_night, m_sunrise, m_refrAtenuationUnderWater)
};
