#pragma once
#include "engine/maths/Colour.h"
#include "engine/scene/Component.h"

namespace engine {

// Light from one direction, its object's forward axis. Only the three brightest active lights have an effect.
class Light : public Component {
public:
    static constexpr std::size_t mostAtOnce = 3;
    // Returns the brightest active lights, the brightest first. If there are fewer than `mostAtOnce`, the remaining
    // entries are null.
    static std::array<const Light*, mostAtOnce> Brightest();

    Colour GetColour() const { return m_colour; }
    void SetColour(Colour colour) { m_colour = colour; }
    float Intensity() const { return m_intensity; }
    void SetIntensity(float intensity) { m_intensity = intensity; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float Brightness() const { return (m_colour.r + m_colour.g + m_colour.b) * m_intensity; }

    Colour m_colour = Colours::white;
    float m_intensity = 1;

    DESCRIBE(Light, Component, m_colour, m_intensity)
};

}
