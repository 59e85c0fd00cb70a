#include "run/environment/WaterConfigurationSource.h"

REGISTER_TYPE(WaterConfigurationSource);

const WaterConfigurationSource::Look& WaterConfigurationSource::LookAt(TimeOfDay time) const {
    switch (time) {
    case TimeOfDay::sunset: return m_sunset;
    case TimeOfDay::night: return m_night;
    case TimeOfDay::sunrise: return m_sunrise;
    default: return m_day;
    }
}
