#pragma once
#include "engine/ui/UiComponent.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

// Overrides the size that the layout calculates from the object's text, image or LayoutGroup. Negative values override
// nothing.
class LayoutElement final : public UiComponent {
public:
    static bool Ignores(const Object& object);

    Vector2 MinSize() const { return m_min; }
    Vector2 PreferredSize() const { return m_preferred; }
    void SetMinSize(Axis axis, float size) { Write(Along(m_min, axis), size); }
    void SetPreferredSize(Axis axis, float size) { Write(Along(m_preferred, axis), size); }
    void SetFlexible(Axis axis, float weight) { Write(Along(m_flexible, axis), weight); }
    // True if the LayoutGroup around the object must not place it. Used for backgrounds and badges.
    bool Ignored() const { return m_ignored; }
    void SetIgnored(bool ignored) { Write(m_ignored, ignored); }

    Extent Override(Extent content, Axis axis) const;

protected:
    void OnEnable() override { Mark(); }
    void OnDisable() override { Mark(); }
    void OnValuesWritten() override { Mark(); }

private:
    template <class T> void Write(T& field, T value) {
        if (std::exchange(field, value) != value) Mark();
    }
    void Mark();

    Vector2 m_min{-1}, m_preferred{-1}, m_flexible{-1};
    bool m_ignored = false;

    DESCRIBE(LayoutElement, UiComponent, m_min, m_preferred, m_flexible, m_ignored)
};

}
