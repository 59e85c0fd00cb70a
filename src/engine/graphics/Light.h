#pragma once
#include "engine/maths/Colour.h"
#include "engine/scene/Component.h"

namespace engine {

// Light from far away, along its object's forward axis. The three brightest of those that are active count.
class Light : public Component {
public:
    static constexpr std::size_t mostAtOnce = 3;
    // Brightest first; none where there are fewer.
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
