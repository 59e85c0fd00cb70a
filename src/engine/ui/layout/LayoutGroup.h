#pragma once
#include "engine/ui/UiComponent.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

// Places the active children of its object, in their order. Switched off, it leaves them as they stand.
class LayoutGroup : public UiComponent {
public:
    const Padding& GetPadding() const { return m_padding; }
    void SetPadding(const Padding& padding) { Write(m_padding, padding); }
    Align GetAlign() const { return m_align; }
    void SetAlign(Align align) { Write(m_align, align); }

    // For the layout. Both do their work again only after a mark.
    Extent GetExtent(Axis axis);
    void Arrange(Axis axis);
    void Forget() { m_extents = {}, m_arranged = {}; }

protected:
    using Children = std::span<const Ref<Rectangle>>;
    // Both without the padding: `start` and `room` are what it leaves.
    virtual Extent Measure(Children children, Axis axis) = 0;
    virtual void Place(Children children, Axis axis, float start, float room) = 0;

    template <class T> void Write(T& field, const T& value) {
        if (std::exchange(field, value) != value) Mark();
    }

    void OnEnable() override { Mark(); }
    void OnDisable() override;
    void OnValuesWritten() override { Mark(); }

private:
    void Mark();
    PooledList<Ref<Rectangle>> PlacedChildren() const;

    Padding m_padding;
    Align m_align = Align::Centre;

    std::array<std::optional<Extent>, 2> m_extents;
    std::array<bool, 2> m_arranged{};

    DESCRIBE(LayoutGroup, UiComponent, m_padding, m_align)
};

}
